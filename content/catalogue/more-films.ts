/*
 * Turns a compact table of fifty films into full catalogue records while the module loads. The
 * table holds what differs from film to film: slug, names, synopses, year, maturity and genres.
 * What is the same for all, such as the kind and the two audio languages, is added in the mapping
 * at the end. Running time and stream are not in the table either: they are dealt out in rotation
 * by a row's position, so the order of the rows is part of the data and not just a matter of
 * taste.
 */
import type { StreamId } from "../streams";
import { ALL_AGES, GENERAL, GUIDANCE, MATURE, TEENS, YOUNG } from "./films";
import { type Film, type GenreId, type Maturity, text } from "./records";

/**
 * Minutes and stream stand together in one entry so that the stated running time and the stream
 * are always chosen as a pair. The entries are dealt out in turn, which spreads the fifty films as
 * 17, 17 and 16. Adding, removing or moving an entry changes the length of films all over the
 * table: the fourth row, at index 3, gets 90 minutes now, but with a fourth entry it would get
 * that one instead.
 */
const LENGTHS: readonly [min: number, stream: StreamId][] = [
  [90, "feature-90"],
  [105, "feature-105"],
  [120, "feature-120"],
];

/**
 * A row is read by position, and the labels are there for the reader alone. The compiler checks
 * types, not meaning: name and synopsis are both pairs of strings, so swapping them would go
 * unnoticed, and so would Arabic placed before English. English has to come first because the
 * pairs are spread into text() in that order. An empty genre list would also be accepted, although
 * each row here names one or two.
 */
type Row = readonly [
  slug: string,
  name: readonly [en: string, ar: string],
  synopsis: readonly [en: string, ar: string],
  year: number,
  maturity: Maturity,
  genres: readonly GenreId[],
];

/**
 * Add new films at the end. A row put in the middle shifts the index of all that follow, and with
 * it their running time and stream: "harbour-nine" at index 1 has 105 minutes, and a new row
 * before it would move it to index 2 and 120 minutes. The rows are not sorted by year or title, so
 * nothing is lost by appending. Slugs are distinct in the table, but nothing here checks that, so
 * compare a new one with the others by hand.
 */
const ROWS: readonly Row[] = [
  [
    "salt-in-the-tea",
    ["Salt in the Tea", "ملح في الشاي"],
    [
      "Two rival matchmakers discover they have promised the same groom to both their nieces.",
      "خاطبتان متنافستان تكتشفان أنهما وعدتا ابنتَي أختيهما بالعريس نفسه.",
    ],
    2024,
    GENERAL,
    ["comedy", "romance"],
  ],
  [
    "harbour-nine",
    ["Harbour Nine", "الرصيف التاسع"],
    ["A crane operator sees a container that is breathing.", "عامل رافعة يرى حاوية تتنفّس."],
    2025,
    MATURE,
    ["thriller", "crime"],
  ],
  [
    "kite-season",
    ["Kite Season", "موسم الطائرات الورقية"],
    [
      "The whole street is banned from the roofs, so Hind teaches her kite to fly indoors.",
      "مُنع الحيّ كله من السطوح، فتعلّم هند طائرتها أن تطير داخل البيت.",
    ],
    2023,
    ALL_AGES,
    ["family", "comedy"],
  ],
  [
    "drew-the-coast",
    ["She Drew the Coast", "رسمت الساحل"],
    [
      "He drew the coast from the sea. She corrected it from the shore, and signed his name.",
      "رسم الساحل من البحر، وصحّحته هي من الشاطئ، ثم وقّعت باسمه.",
    ],
    2022,
    GENERAL,
    ["drama", "romance"],
  ],
  [
    "zero-shade",
    ["Zero Shade", "لا ظلّ"],
    [
      "Six cyclists, one stolen prototype, and a road with no trees for two hundred kilometres.",
      "ستة درّاجين ونموذج مسروق وطريق بلا شجرة على امتداد مئتي كيلومتر.",
    ],
    2025,
    TEENS,
    ["action", "thriller"],
  ],
  [
    "the-wedding-band",
    ["The Wedding Band", "فرقة الأعراس"],
    [
      "They have played nine hundred weddings. Tonight the drummer is the groom.",
      "عزفوا في تسعمئة عرس، والليلة الطبّال هو العريس.",
    ],
    2024,
    GENERAL,
    ["comedy"],
  ],
  [
    "under-the-ghaf",
    ["Under the Ghaf Tree", "تحت شجرة الغاف"],
    [
      "A village votes on moving a four-hundred-year-old tree. The tree has had many visitors lately.",
      "قرية تصوّت على نقل شجرة عمرها أربعمئة عام، والشجرة كثر زوّارها مؤخراً.",
    ],
    2023,
    GENERAL,
    ["drama", "family"],
  ],
  [
    "moon-next-door",
    ["The Moon Next Door", "القمر الجار"],
    [
      "A satellite that should have burned up begins to answer bedtime questions.",
      "قمر صناعي كان ينبغي أن يحترق يبدأ بالإجابة عن أسئلة ما قبل النوم.",
    ],
    2025,
    GUIDANCE,
    ["sci-fi", "family"],
  ],
  [
    "a-key-for-khadija",
    ["A Key for Khadija", "مفتاحٌ لخديجة"],
    [
      "At seventy-one she buys a motorbike, and goes to look for the house she was born in.",
      "في الحادية والسبعين تشتري دراجة نارية وتنطلق بحثاً عن البيت الذي وُلدت فيه.",
    ],
    2024,
    GENERAL,
    ["drama", "adventure"],
  ],
  [
    "blackout-league",
    ["The Blackout League", "دوري العتمة"],
    [
      "When the floodlights fail, a five-a-side team learns to play by ear.",
      "حين تنطفئ الأضواء يتعلّم فريق خماسي أن يلعب بالسمع.",
    ],
    2023,
    GENERAL,
    ["comedy", "drama"],
  ],
  [
    "the-perfumer",
    ["The Perfumer of Mutrah", "عطّار مطرح"],
    [
      "He can name any man by scent. Then a customer comes in who has none.",
      "يعرف كل رجل من رائحته، ثم يدخل زبون لا رائحة له.",
    ],
    2025,
    TEENS,
    ["thriller", "fantasy"],
  ],
  [
    "sand-symphony",
    ["Sand Symphony", "سيمفونية الرمل"],
    [
      "Forty musicians, one dune, and a wind that keeps changing key.",
      "أربعون عازفاً وكثيب واحد وريحٌ تغيّر المقام كل حين.",
    ],
    2022,
    YOUNG,
    ["documentary"],
  ],
  [
    "mister-falafel",
    ["Mister Falafel Goes Global", "السيد فلافل يغزو العالم"],
    [
      "A typing error turns a corner stall into a franchise with eleven hundred applicants.",
      "خطأ طباعي يحوّل كشكاً على الناصية إلى امتياز تجاري تقدّم له ألف ومئة شخص.",
    ],
    2024,
    GENERAL,
    ["comedy"],
  ],
  [
    "the-last-operator",
    ["The Last Operator", "عاملة المقسم الأخيرة"],
    [
      "On the exchange's final night every call that was never connected comes through.",
      "في آخر ليلة للمقسم تصل كل مكالمة لم تُوصَل يوماً.",
    ],
    2025,
    GUIDANCE,
    ["drama", "fantasy"],
  ],
  [
    "wadi-run",
    ["Wadi Run", "سباق الوادي"],
    [
      "A flash flood gives two smugglers and one geologist eleven minutes of head start.",
      "سيلٌ مفاجئ يمنح مهرّبَين وجيولوجية سبقاً من إحدى عشرة دقيقة.",
    ],
    2023,
    TEENS,
    ["action", "adventure"],
  ],
  [
    "the-whispering-fort",
    ["The Whispering Fort", "الحصن الهامس"],
    [
      "The night guard writes down what the walls say. On Thursday they say his name.",
      "يدوّن حارس الليل ما تقوله الجدران، ويوم الخميس قالت اسمه.",
    ],
    2024,
    MATURE,
    ["thriller"],
  ],
  [
    "little-lighthouse",
    ["The Little Lighthouse Who Was Afraid of the Dark", "المنارة الصغيرة التي تخاف الظلام"],
    [
      "She shines for everyone else. Tonight the boats come to shine for her.",
      "تضيء للجميع، والليلة تأتي القوارب لتضيء لها.",
    ],
    2025,
    ALL_AGES,
    ["animation", "family"],
  ],
  [
    "departures",
    ["Departures, Gate C", "مغادرون، البوابة ج"],
    [
      "A snowstorm somewhere else strands four couples in one very warm airport.",
      "عاصفة ثلجية في مكان آخر تحتجز أربعة أزواج في مطار دافئ جداً.",
    ],
    2023,
    GENERAL,
    ["romance", "comedy"],
  ],
  [
    "copper-and-rain",
    ["Copper and Rain", "نحاسٌ ومطر"],
    [
      "The coppersmiths' street floods, and an apprentice saves the one pot nobody ordered.",
      "يغرق سوق النحّاسين، ومتدرّبٌ ينقذ القدر الوحيد الذي لم يطلبه أحد.",
    ],
    2022,
    GENERAL,
    ["drama"],
  ],
  [
    "receipts",
    ["A Receipt for Everything", "إيصالٌ لكل شيء"],
    [
      "A burglar who leaves receipts is audited by the most patient accountant in the Gulf.",
      "لصّ يترك إيصالات تدقّق حساباته أصبر محاسِبة في الخليج.",
    ],
    2025,
    GUIDANCE,
    ["crime", "comedy"],
  ],
  [
    "orbit-of-dates",
    ["An Orbit of Dates", "مدارٌ من التمر"],
    [
      "The first astronaut from the oasis smuggles a palm seedling past quarantine.",
      "أول رائد فضاء من الواحة يهرّب فسيلة نخل من الحجر الصحي.",
    ],
    2024,
    GENERAL,
    ["sci-fi", "comedy"],
  ],
  [
    "night-bus",
    ["Night Bus to Salalah", "حافلة الليل إلى صلالة"],
    [
      "Twelve hours, thirty-one seats, and a suitcase that belongs to none of them.",
      "اثنتا عشرة ساعة وواحد وثلاثون مقعداً وحقيبة ليست لأحد.",
    ],
    2023,
    TEENS,
    ["thriller", "drama"],
  ],
  [
    "oud-for-two",
    ["Oud for Two", "عودٌ لاثنين"],
    [
      "She repairs instruments. He breaks them, on stage, for a living.",
      "هي تصلح الآلات، وهو يكسرها على المسرح ويتقاضى أجره.",
    ],
    2024,
    GENERAL,
    ["romance"],
  ],
  [
    "dugong-days",
    ["Dugong Days", "أيام الأطوم"],
    [
      "One bay, one calf, and the fishermen who agreed to take the long way round.",
      "خليج واحد وعجلٌ واحد وصيّادون وافقوا على سلوك الطريق الأطول.",
    ],
    2025,
    ALL_AGES,
    ["documentary", "family"],
  ],
  [
    "nine-winds",
    ["The Gate of Nine Winds", "بوّابة الرياح التسع"],
    [
      "A caravan girl can open any door, as long as there's a storm behind it.",
      "فتاة من القافلة تفتح أي باب، بشرط أن تكون خلفه عاصفة.",
    ],
    2025,
    GUIDANCE,
    ["fantasy", "adventure"],
  ],
  [
    "paper-detectives",
    ["The Paper Detectives", "محقّقون من ورق"],
    [
      "Three twelve-year-olds open an agency in a photocopy shop. Their first client is the police.",
      "ثلاثة في الثانية عشرة يفتتحون وكالة في محل تصوير، وأول زبائنهم الشرطة.",
    ],
    2023,
    ALL_AGES,
    ["family", "crime"],
  ],
  [
    "six-hours",
    ["Six Hours of Static", "ستّ ساعات من التشويش"],
    [
      "A radio presenter reads tomorrow's accident report by mistake, and has six hours to be wrong.",
      "مذيع يقرأ بالخطأ خبر حادث الغد، وأمامه ستّ ساعات ليكون مخطئاً.",
    ],
    2025,
    MATURE,
    ["thriller", "sci-fi"],
  ],
  [
    "grandmother-wins",
    ["Grandmother Always Wins", "الجدّة تفوز دائماً"],
    ["A card table, four generations, and the deed to the house.", "طاولة ورق وأربعة أجيال وصكّ البيت."],
    2024,
    GENERAL,
    ["comedy", "family"],
  ],
  [
    "water-turned",
    ["When the Water Turned", "حين تغيّر الماء"],
    [
      "The water turns, the nets come up empty, and a marine biologist is told to call it weather.",
      "يتغيّر لون الماء وتعود الشباك فارغة، ويُطلب من عالِمة بحار أن تسمّيه طقساً.",
    ],
    2022,
    TEENS,
    ["drama", "thriller"],
  ],
  [
    "the-apprentice-star",
    ["The Apprentice Star", "النجمة المتدرّبة"],
    [
      "Every star has a first night. Najma's begins with falling off.",
      "لكل نجمة ليلتها الأولى، وليلة نجمة تبدأ بالسقوط.",
    ],
    2025,
    ALL_AGES,
    ["animation", "fantasy"],
  ],
  [
    "low-fuel",
    ["Low Fuel", "وقودٌ منخفض"],
    [
      "A delivery rider has one tank, three parcels and somebody else's helmet.",
      "سائق توصيل لديه خزّان واحد وثلاثة طرود وخوذة شخص آخر.",
    ],
    2024,
    TEENS,
    ["action", "comedy"],
  ],
  [
    "date-heist",
    ["The Great Date Heist", "سرقة التمر الكبرى"],
    [
      "The harvest festival's golden cluster is gone, and every palm climber has an alibi at exactly the same height.",
      "اختفى العذق الذهبي من مهرجان الحصاد، ولكل متسلّق نخل عذرٌ على الارتفاع نفسه.",
    ],
    2023,
    YOUNG,
    ["comedy", "crime"],
  ],
  [
    "blue-door",
    ["The Blue Door on Sikka Street", "الباب الأزرق في السكّة"],
    [
      "Twenty-two tenants in sixty years, and every one of them left the same letter.",
      "اثنان وعشرون مستأجراً في ستين عاماً، وكلٌّ منهم ترك الرسالة نفسها.",
    ],
    2024,
    GENERAL,
    ["drama"],
  ],
  [
    "reef-bus-stop",
    ["Bus Stop on the Reef", "محطة على المرجان"],
    [
      "Filmed over eleven years at one sunken bus: how a reef moves in.",
      "صُوّر على مدى أحد عشر عاماً عند حافلة غارقة واحدة: هكذا ينتقل المرجان إلى بيته.",
    ],
    2025,
    ALL_AGES,
    ["documentary"],
  ],
  [
    "the-mirror-maker",
    ["The Mirror Maker", "صانع المرايا"],
    [
      "His mirrors show people as they were on their best day. One customer sees nobody.",
      "مراياه تُظهر الناس في أجمل أيامهم، وزبون واحد لا يرى أحداً.",
    ],
    2023,
    GUIDANCE,
    ["fantasy", "drama"],
  ],
  [
    "rooftop-cinema",
    ["Rooftop Cinema", "سينما السطح"],
    [
      "One projector, one bedsheet, and a love story with the last reel missing.",
      "جهاز عرض وملاءة وقصة حب تنقصها البكرة الأخيرة.",
    ],
    2024,
    GENERAL,
    ["romance", "drama"],
  ],
  [
    "tapping-below",
    ["Tapping from Below", "طرقٌ من الأسفل"],
    [
      "Four hundred metres of tanker, one locked hatch, and somebody tapping from the inside.",
      "ناقلة طولها أربعمئة متر وكوّة مقفلة وأحدٌ يطرق من الداخل.",
    ],
    2025,
    MATURE,
    ["action", "thriller"],
  ],
  [
    "goodbye-camel",
    ["Goodbye, Mister Camel", "وداعاً يا سيّد جمل"],
    [
      "A retired racing champion refuses to retire, and moves into the living room.",
      "بطل سباقات متقاعد يرفض التقاعد وينتقل إلى غرفة الجلوس.",
    ],
    2022,
    ALL_AGES,
    ["family", "comedy"],
  ],
  [
    "first-ring",
    ["Her First Ring", "خاتمها الأول"],
    [
      "The best forger in the gold souk is hired to make a copy of her own first ring.",
      "أمهر مزوّرة في سوق الذهب تُستأجر لتقليد أول خاتم صنعته.",
    ],
    2025,
    TEENS,
    ["crime", "romance"],
  ],
  [
    "cloud-on-string",
    ["A Cloud on a String", "غيمةٌ على خيط"],
    [
      "It follows him home. It rains on his homework. It won't go back.",
      "تتبعه إلى البيت وتمطر على واجباته ولا تريد العودة.",
    ],
    2024,
    ALL_AGES,
    ["animation", "family"],
  ],
  [
    "night-fishers",
    ["The Night Fishers", "صيّادو الليل"],
    [
      "Three brothers, one lamp, and a net that comes up heavier than the boat.",
      "ثلاثة إخوة وقنديل واحد وشبكة أثقل من القارب.",
    ],
    2023,
    GUIDANCE,
    ["drama", "adventure"],
  ],
  [
    "uncoded-door",
    ["The Door Nobody Coded", "بابٌ لم يبرمجه أحد"],
    [
      "A game tester finds a door that nobody programmed, with her own flat behind it.",
      "مختبِرة ألعاب تعثر على باب لم يبرمجه أحد، وخلفه شقّتها.",
    ],
    2025,
    TEENS,
    ["sci-fi", "thriller"],
  ],
  [
    "a-table-for-enemies",
    ["A Table for Enemies", "طاولةٌ للخصوم"],
    [
      "The chef has one rule: whoever is fighting must share a spoon.",
      "للشيف قاعدة واحدة: المتخاصمان يتقاسمان ملعقة.",
    ],
    2024,
    GENERAL,
    ["comedy", "drama"],
  ],
  [
    "lot-seventeen",
    ["Lot Seventeen", "القطعة السابعة عشرة"],
    [
      "Nobody may speak. Everybody may bid. One of the lots is a person.",
      "لا يُسمح لأحد بالكلام، ويُسمح للجميع بالمزايدة، وإحدى القطع إنسان.",
    ],
    2025,
    MATURE,
    ["thriller", "crime"],
  ],
  [
    "monsoon-mail",
    ["Monsoon Mail", "بريد الخريف"],
    [
      "In the green month a postwoman delivers only good news, and hides the rest.",
      "في الشهر الأخضر توصل ساعية البريد الأخبار السارّة فقط وتخبّئ الباقي.",
    ],
    2023,
    GENERAL,
    ["romance", "drama"],
  ],
  [
    "tower-of-pigeons",
    ["Tower of Pigeons", "برج الحمام"],
    [
      "A pigeon keeper's birds start coming home with messages from 1962.",
      "تبدأ طيور مربّي الحمام بالعودة برسائل من عام 1962.",
    ],
    2022,
    GUIDANCE,
    ["fantasy", "drama"],
  ],
  [
    "eleven-cousins",
    ["Eleven Cousins", "أحد عشر ابن عم"],
    [
      "A village without a team has one very large family and a match on Friday.",
      "قرية بلا فريق فيها عائلة كبيرة جداً ومباراة يوم الجمعة.",
    ],
    2024,
    GENERAL,
    ["comedy", "family"],
  ],
  [
    "iron-palms",
    ["Iron Palms", "نخيل الحديد"],
    [
      "The men who welded a city together, told from the top of their cranes.",
      "حكاية الرجال الذين لحموا مدينة كاملة، يروونها من فوق رافعاتهم.",
    ],
    2023,
    GENERAL,
    ["documentary"],
  ],
  [
    "a-door-in-the-dune",
    ["A Door in the Dune", "بابٌ في الكثيب"],
    [
      "The wind uncovers a lift. It only goes down, and somebody has pressed the button.",
      "تكشف الريح مصعداً لا يعمل إلا نزولاً، وأحدهم ضغط الزر.",
    ],
    2025,
    TEENS,
    ["sci-fi", "adventure"],
  ],
  [
    "moonlight-tailor",
    ["The Moonlight Tailor", "خيّاط ضوء القمر"],
    ["He sews wedding dresses that are only visible at night.", "يخيط فساتين زفاف لا تُرى إلا ليلاً."],
    2024,
    GENERAL,
    ["romance", "fantasy"],
  ],
];

/** What joins the catalogue with the next release. */
export const MORE_FILMS: readonly Film[] = ROWS.map(([slug, name, synopsis, year, maturity, genres], at) => {
  // The remainder runs 0, 1, 2 and starts again: "kite-season" at index 2 gets 120 minutes,
  // "drew-the-coast" at index 3 gets 90, and the last row at index 49 gets 105, since 49 = 16 × 3
  // + 1. The index therefore stays within the list, and the fallback is not reached while the list
  // has entries. With an empty list the remainder would be NaN and the lookup undefined, and each
  // film would then get the 90-minute pair.
  const [min, stream] = LENGTHS[at % LENGTHS.length] ?? [90, "feature-90"];
  return {
    kind: "film",
    slug,
    name: text(...name),
    syn: text(...synopsis),
    year,
    maturity,
    genres,
    audio: ["ar", "en"],
    min,
    stream,
  };
});
