/*
 * Defines the catalogue's series as nested data: a title holds seasons, and a season holds
 * episodes in viewing order. Two builders supply the playback details, so the entries themselves
 * carry mostly text. One gives each episode the same length and stream, while the other works out
 * both from a chapter's position in its season. Age labels come from the constants shared with the
 * films, which keeps a label identical across both kinds of title. The builders and their
 * constants must stay above the list, because the list calls them while the module is loading.
 */
import { ALL_AGES, GENERAL, GUIDANCE, TEENS, YOUNG } from "./films";
import { type Episode, type Series, text } from "./records";

/**
 * Length in seconds: 25 minutes * 60 = 1500. It goes into every episode built by `short`, next to
 * the fixed stream id "episode-25". The length is not read from the stream, so the constant and
 * the stream id have to change together. Because all those episodes share both values, an episode
 * of another length can't come from `short` as it stands; it needs its own object or another
 * builder.
 */
const QUARTER_SEC = 1500;

/** Three episodes of 25 minutes, the length of a mini series here. */
const short = (name: Episode["name"], syn: Episode["syn"]): Episode => ({
  name,
  syn,
  sec: QUARTER_SEC,
  stream: "episode-25",
});

/** Every chapter of a Pearl Ledger season runs a minute longer than the one before. */
const PEARL_STREAMS = [
  "pearl-1",
  "pearl-2",
  "pearl-3",
  "pearl-4",
  "pearl-5",
  "pearl-6",
  "pearl-7",
  "pearl-8",
] as const;
/**
 * Builds one season from the names and synopses alone, pairing each chapter by position with a
 * stream and a length. It walks the streams rather than the chapters, so every episode gets a
 * stream id with an exact literal type, and a season can't exceed eight episodes: a ninth chapter
 * would be dropped without an error. Order matters, since moving a chapter changes its stream and
 * its length. Both seasons draw on the same eight ids, so the third chapter of each plays
 * "pearl-3" and lasts 2820 seconds. With no arguments the result is an empty season.
 */
const pearl = (...chapters: readonly Pick<Episode, "name" | "syn">[]): Episode[] =>
  PEARL_STREAMS.flatMap((stream, at) => {
    // The index comes from the stream list, so it can run past the chapters supplied. With five
    // chapters, positions 5, 6 and 7 read undefined, which is why the value is tested before it is
    // spread. Without that test, spreading undefined would raise no error and would produce
    // episodes that have a length and a stream but neither name nor synopsis.
    const chapter = chapters[at];
    // Positions count from zero, so the first chapter lasts 2700 seconds (45 minutes), the third
    // 2700 + 60 * 2 = 2820 (47 minutes) and the eighth 2700 + 60 * 7 = 3120 (52 minutes). The
    // computed fields follow the spread so that they win if a chapter object happens to carry its
    // own sec or stream. Returning an array lets `flatMap` do the filtering as well: one element
    // adds an episode, and an empty array adds nothing, leaving no gaps in the season.
    return chapter ? [{ ...chapter, sec: 2700 + 60 * at, stream }] : [];
  });

/**
 * Slugs are shared keys: each one here is also written as a `title` in the channel grids of
 * programmes.ts, where it is a plain string, so renaming it on one side alone still compiles. The
 * literal `kind` is what lets code holding a `CatalogueTitle` tell a series from a film. Seasons
 * are arrays within an array, so a title with one season still needs both pairs of brackets;
 * `pearl` returns the inner array itself and goes straight into the outer one. Position is the
 * only numbering that seasons and episodes have, so insert new ones with care and append where
 * possible.
 */
export const SERIES: readonly Series[] = [
  {
    kind: "series",
    slug: "pearl-ledger",
    name: text("The Pearl Ledger", "دفتر اللؤلؤ"),
    tag: text("Every debt has a colour", "لكلّ دَين لون"),
    syn: text(
      "1931. The pearl market has collapsed and the house of Al Naseem owes money in four ports. When the merchant dies, his youngest daughter finds the second ledger, and in it the name of every family he ruined.",
      "عام 1931. انهار سوق اللؤلؤ وبيت النسيم مدين في أربعة موانئ. وحين يموت التاجر تعثر صغرى بناته على الدفتر الثاني، وفيه اسم كل عائلة خرّبها.",
    ),
    year: 2025,
    maturity: TEENS,
    genres: ["drama", "crime"],
    audio: ["ar", "en"],
    seasons: [
      pearl(
        {
          name: text("The Weight of Water", "ثقل الماء"),
          syn: text(
            "The fleet comes home with empty baskets, and Haya opens a drawer that was never locked.",
            "يعود الأسطول بسلال فارغة، وتفتح هيا دُرجاً لم يُقفل يوماً.",
          ),
        },
        {
          name: text("Four Ports", "أربعة موانئ"),
          syn: text(
            "Creditors arrive by the same tide. Only one of them asks for tea.",
            "يصل الدائنون مع المدّ نفسه، وواحد منهم فقط يطلب الشاي.",
          ),
        },
        {
          name: text("A Diver's Breath", "نَفَس الغوّاص"),
          syn: text(
            "Haya goes out with the boats, and learns what a season costs the men at the bottom.",
            "تخرج هيا مع السفن، وتعرف كم يكلّف الموسم رجال القاع.",
          ),
        },
        {
          name: text("The Second Ledger", "الدفتر الثاني"),
          syn: text(
            "A column of initials turns out to be a map of the whole town's silence.",
            "عمودٌ من الحروف الأولى يتبيّن أنه خريطة لصمت المدينة كلها.",
          ),
        },
        {
          name: text("Red Cloth", "القماش الأحمر"),
          syn: text(
            "A pearl the size of a date stone is shown to three buyers, and sold to none of them.",
            "لؤلؤة بحجم نواة التمر تُعرض على ثلاثة مشترين ولا تُباع لأحد.",
          ),
        },
        {
          name: text("The Wind Book", "كتاب الرياح"),
          syn: text(
            "Nasser bets the last good boat on a route his grandfather drew from memory.",
            "يراهن ناصر بآخر سفينة صالحة على طريق رسمه جدّه من الذاكرة.",
          ),
        },
        {
          name: text("What the Sea Keeps", "ما يحتفظ به البحر"),
          syn: text(
            "A wreck gives up its strongbox, and someone in the house has the key.",
            "حطامٌ يلفظ خزنته، وأحد في البيت يملك المفتاح.",
          ),
        },
        {
          name: text("Paid in Full", "سُدّد بالكامل"),
          syn: text(
            "On the night of the reckoning Haya reads every name aloud.",
            "ليلة الحساب تقرأ هيا كلّ الأسماء بصوت عالٍ.",
          ),
        },
      ),
      pearl(
        {
          name: text("The House on Stilts", "البيت المعلّق"),
          syn: text(
            "Two years on, a stranger rents the warehouse and pays in coins nobody has seen.",
            "بعد عامين يستأجر غريبٌ المستودع ويدفع بعملات لم يرها أحد.",
          ),
        },
        {
          name: text("Lamp Oil", "زيت القناديل"),
          syn: text(
            "The first surveyors arrive with tripods. The town decides what they're allowed to measure.",
            "يصل أوائل المسّاحين بحواملهم، والمدينة تقرّر ما يجوز قياسه.",
          ),
        },
        {
          name: text("A Bride for Basra", "عروسٌ إلى البصرة"),
          syn: text(
            "A wedding would settle everything. The bride has read the contract more carefully than the lawyers.",
            "زواجٌ واحد يحلّ كل شيء، لكنّ العروس قرأت العقد أدقّ من المحامين.",
          ),
        },
        {
          name: text("Low Tide", "الجَزْر"),
          syn: text(
            "The water goes out further than anyone remembers, and leaves a second quay behind.",
            "ينحسر الماء أبعد مما يذكر أحد، ويكشف رصيفاً ثانياً.",
          ),
        },
        {
          name: text("The Interpreter", "المترجم"),
          syn: text(
            "Every word of the concession passes through one man. Tonight he's tired of being honest.",
            "كل كلمة في الامتياز تمرّ عبر رجل واحد، والليلة تعب من الصدق.",
          ),
        },
        {
          name: text("Counterweight", "الثقل المقابل"),
          syn: text(
            "Haya finds out who has been buying her father's debts, and why so cheaply.",
            "تكتشف هيا من يشتري ديون أبيها، ولماذا بهذا الثمن الزهيد.",
          ),
        },
        {
          name: text("Seven Breaths", "سبعة أنفاس"),
          syn: text(
            "The oldest diver goes down once more, for something that isn't a pearl.",
            "ينزل أكبر الغوّاصين مرة أخيرة، من أجل شيء ليس لؤلؤة.",
          ),
        },
        {
          name: text("The Colour of Debt", "لون الدَّين"),
          syn: text(
            "A new ledger is opened. The first line is in Haya's own hand.",
            "يُفتح دفتر جديد، والسطر الأول بخطّ هيا.",
          ),
        },
      ),
    ],
  },
  {
    kind: "series",
    slug: "quiet-ward",
    name: text("The Quiet Ward", "الجناح الهادئ"),
    tag: text("Nothing ever happens after midnight", "لا شيء يحدث بعد منتصف الليل"),
    syn: text(
      "Three doctors, one coffee machine and the longest corridor in the city. The night team of an ageing hospital keeps forty patients alive, and one another's secrets.",
      "ثلاثة أطباء وآلة قهوة واحدة وأطول ممرّ في المدينة. فريق الليل في مستشفى قديم يحفظ حياة أربعين مريضاً، وأسرار بعضهم بعضاً.",
    ),
    year: 2025,
    maturity: TEENS,
    genres: ["drama"],
    audio: ["ar"],
    seasons: [
      [
        short(
          text("Handover", "التسليم"),
          text(
            "Dr Sara's first night begins with eleven charts and a patient nobody admitted.",
            "تبدأ ليلة الدكتورة سارة الأولى بأحد عشر ملفاً ومريض لم يُدخله أحد.",
          ),
        ),
        short(
          text("Bed Nineteen", "السرير التاسع عشر"),
          text(
            "A retired judge wants a trial before his operation. The ward finds him a jury.",
            "قاضٍ متقاعد يريد محاكمة قبل عمليته، والجناح يجد له هيئة محلّفين.",
          ),
        ),
        short(
          text("The Generator", "المولّد"),
          text(
            "Six minutes of darkness, and every decision Dr Khalid has avoided for a year.",
            "ستّ دقائق من الظلام، وكل قرار أجّله الدكتور خالد طوال عام.",
          ),
        ),
      ],
    ],
  },
  {
    kind: "series",
    slug: "seven-wells",
    name: text("Seven Wells", "سبع آبار"),
    tag: text("The map is a poem. Read it aloud.", "الخريطة قصيدة… اقرأها بصوت عالٍ"),
    syn: text(
      "A surveyor, a poet and a camel with opinions cross the Empty Quarter along a route that survives only in verse. Whoever knows the last line knows where the water is.",
      "مسّاحة وشاعر وناقة صاحبة رأي يعبرون الربع الخالي على درب لم يبقَ منه إلا أبيات شعر. ومن يعرف البيت الأخير يعرف أين الماء.",
    ),
    year: 2024,
    maturity: GUIDANCE,
    genres: ["adventure", "drama"],
    audio: ["ar"],
    seasons: [
      [
        short(
          text("First Line", "صدر البيت"),
          text(
            "The expedition leaves with nine days of water and a rhyme that doesn't scan.",
            "تنطلق الرحلة بماء يكفي تسعة أيام وقافيةٍ لا تستقيم.",
          ),
        ),
        short(
          text("The Singing Dune", "الكثيب المغنّي"),
          text(
            "At dusk the sand hums one note, and Mansour swears it's the missing word.",
            "عند الغروب تدندن الرمال نغمة واحدة، ويُقسم منصور أنها الكلمة الضائعة.",
          ),
        ),
        short(
          text("Last Line", "عجُز البيت"),
          text(
            "Two wells are dry, one is guarded, and the poem has one more verse than it should.",
            "بئران جافّتان وثالثة محروسة، وفي القصيدة بيت زائد.",
          ),
        ),
      ],
    ],
  },
  {
    kind: "series",
    slug: "majlis-of-thieves",
    name: text("Majlis of Thieves", "مجلس اللصوص"),
    tag: text("Retired. Mostly.", "متقاعدون… تقريباً"),
    syn: text(
      "Five old safe-breakers meet every Tuesday to drink karak and lie about the past. Then somebody robs the neighbourhood charity, using a method that only they invented.",
      "خمسة من كاسري الخزائن القدامى يجتمعون كل ثلاثاء لشرب الكرك والكذب عن الماضي. ثم يسرق أحدهم جمعية الحيّ بطريقة لم يخترعها سواهم.",
    ),
    year: 2025,
    maturity: GUIDANCE,
    genres: ["comedy", "crime"],
    audio: ["ar"],
    seasons: [
      [
        short(
          text("Tuesday", "الثلاثاء"),
          text(
            "The tea is too sweet, the alibis too neat, and the charity box too empty.",
            "الشاي أحلى من اللازم، والأعذار أرتب من اللازم، والصندوق أفرغ من اللازم.",
          ),
        ),
        short(
          text("The Left-Handed Key", "المفتاح الأعسر"),
          text(
            "Only one man ever filed a key that way. His widow still has the workshop.",
            "رجل واحد كان يبرد المفتاح هكذا، وأرملته ما زالت تحتفظ بالورشة.",
          ),
        ),
        short(
          text("Putting It Back", "ردّ الأمانة"),
          text(
            "Returning money turns out to be harder than taking it. There are cameras now.",
            "يتبيّن أن ردّ المال أصعب من أخذه. صارت هناك كاميرات.",
          ),
        ),
      ],
    ],
  },
  {
    kind: "series",
    slug: "cardamom-house",
    name: text("Cardamom House", "بيت الهيل"),
    tag: text("Breakfast is at six. Opinions are all day.", "الفطور في السادسة، والآراء طوال اليوم"),
    syn: text(
      "Four sisters inherit a guesthouse, its unpaid bills and its famous breakfast, and one recipe that their mother never wrote down.",
      "أربع أخوات يرثن بيت ضيافة وفواتيره وفطوره الشهير، ووصفةً واحدة لم تكتبها أمهنّ قط.",
    ),
    year: 2024,
    maturity: GENERAL,
    genres: ["comedy", "romance", "family"],
    audio: ["ar"],
    seasons: [
      [
        short(
          text("The Missing Spoon", "الملعقة الناقصة"),
          text(
            "The first guests in a year are critics. One of them is also an ex-fiancé.",
            "أول ضيوف منذ عام نقّاد طعام، وأحدهم خطيب سابق.",
          ),
        ),
        short(
          text("Room Four", "الغرفة الرابعة"),
          text(
            "A guest who never leaves pays in stories, and the sisters start to check them.",
            "ضيفٌ لا يغادر يدفع حكاياتٍ بدل المال، والأخوات يبدأن التحقق منها.",
          ),
        ),
        short(
          text("A Pinch of Everything", "رشّة من كل شيء"),
          text(
            "Four versions of one dish go to the table. Only one makes Aunt Moza cry.",
            "أربع نسخ من طبق واحد على المائدة، وواحدة فقط تُبكي الخالة موزة.",
          ),
        ),
      ],
    ],
  },
  {
    kind: "series",
    slug: "dune-signal",
    name: text("Signal from the Dunes", "إشارة من الكثبان"),
    tag: text("It knows our star names", "يعرف أسماء نجومنا"),
    syn: text(
      "A night technician at a desert observatory records forty seconds of noise. Slowed down, it recites the old Arabic names of the stars, in order, with one that isn't in any book.",
      "تسجّل فنّية ليلية في مرصد صحراوي أربعين ثانية من الضجيج. وحين يُبطَّأ يتلو أسماء النجوم العربية القديمة بالترتيب، مع اسم لا يرد في أي كتاب.",
    ),
    year: 2025,
    maturity: TEENS,
    genres: ["sci-fi", "thriller"],
    audio: ["en"],
    seasons: [
      [
        short(
          text("Forty Seconds", "أربعون ثانية"),
          text(
            "Layla should have deleted the file. She plays it to her grandfather instead.",
            "كان على ليلى أن تمسح الملف، لكنها أسمعته لجدّها.",
          ),
        ),
        short(
          text("The Fifth Sister", "الأخت الخامسة"),
          text("A star that isn't there casts a shadow on the dish.", "نجمةٌ لا وجود لها تُلقي ظلاً على الطبق."),
        ),
        short(
          text("Answering", "الردّ"),
          text(
            "One sentence may be sent. Eleven people in a tent have to agree on it by dawn.",
            "يُسمح بإرسال جملة واحدة، وعلى أحد عشر شخصاً في خيمة الاتفاق عليها قبل الفجر.",
          ),
        ),
      ],
    ],
  },
  {
    kind: "series",
    slug: "tin-whale",
    name: text("Captain Noora and the Tin Whale", "الكابتن نورة والحوت الصفيح"),
    tag: text("Wind him up and hold on tight", "دوّر المفتاح وتمسّك جيداً"),
    syn: text(
      "Noora is eight, a captain, and the owner of a wind-up whale that is slightly bigger inside than a school bus. Together they deliver lost things all over the Gulf.",
      "نورة في الثامنة، وهي كابتن وصاحبة حوت يعمل بالمفتاح، داخله أوسع قليلاً من حافلة المدرسة. معاً يعيدان الأشياء الضائعة في أنحاء الخليج.",
    ),
    year: 2025,
    maturity: ALL_AGES,
    genres: ["animation", "adventure", "family"],
    audio: ["ar"],
    seasons: [
      [
        short(
          text("The Island That Sneezed", "الجزيرة التي عطست"),
          text(
            "An island has a cold, and every coconut on it is in danger.",
            "جزيرة مصابة بالزكام، وكل جوزة هند عليها في خطر.",
          ),
        ),
        short(
          text("One Left Slipper", "فردة نعال يسرى"),
          text(
            "Somebody very large is hopping around the harbour.",
            "شخصٌ ضخم جداً يقفز على قدم واحدة حول الميناء.",
          ),
        ),
        short(
          text("The Key Is Missing", "ضاع المفتاح"),
          text(
            "The whale winds down at the bottom of the sea, and Noora has to tell him a story until help comes.",
            "يتوقف الحوت في قاع البحر، وعلى نورة أن تحكي له حكاية حتى يصل العون.",
          ),
        ),
      ],
    ],
  },
  {
    kind: "series",
    slug: "moon-goat",
    name: text("Hamdoon and the Moon Goat", "حمدون وعنزة القمر"),
    tag: text("She ate the moon. Again.", "أكلت القمر… مرة أخرى"),
    syn: text(
      "Every night Hamdoon's goat climbs the palm tree and takes a bite out of the moon. Every morning he has to glue it back before the fishermen notice.",
      "كل ليلة تتسلّق عنزة حمدون النخلة وتقضم من القمر. وكل صباح عليه أن يلصقه قبل أن ينتبه الصيّادون.",
    ),
    year: 2024,
    maturity: ALL_AGES,
    genres: ["animation", "comedy"],
    audio: ["ar"],
    seasons: [
      [
        short(
          text("Half a Moon", "نصف قمر"),
          text(
            "The tide goes the wrong way, and there are crumbs on the roof.",
            "المدّ يسير بالعكس، وعلى السطح فتات.",
          ),
        ),
        short(
          text("The Star Soup", "حساء النجوم"),
          text(
            "Grandmother's soup is glowing. Hamdoon counts the sky and comes up nine short.",
            "حساء الجدّة يضيء، وحمدون يعدّ السماء فتنقصه تسع نجوم.",
          ),
        ),
        short(
          text("Goat for a Day", "عنزة ليوم واحد"),
          text(
            "They swap places. The goat is better at homework.",
            "يتبادلان الأدوار، والعنزة أبرع في الواجبات.",
          ),
        ),
      ],
    ],
  },
  {
    kind: "series",
    slug: "under-one-rain",
    name: text("Under One Rain", "تحت مطرٍ واحد"),
    tag: text("Two umbrellas. One bus stop.", "مظلّتان وموقف حافلة واحد"),
    syn: text(
      "Hind restores old films, Tariq forecasts weather nobody believes. They've met three times in ten years, each time in the rain, and each time one of them was about to leave the country.",
      "هند ترمّم الأفلام القديمة، وطارق يتنبّأ بطقس لا يصدّقه أحد. التقيا ثلاث مرات في عشر سنوات، تحت المطر دائماً، وأحدهما على وشك السفر.",
    ),
    year: 2023,
    maturity: GENERAL,
    genres: ["romance", "drama"],
    audio: ["ar"],
    seasons: [
      [
        short(
          text("February", "فبراير"),
          text(
            "A flooded underpass, a stalled taxi, and a reel of film that mustn't get wet.",
            "نفقٌ غارق وسيارة أجرة متوقفة وبكرة فيلم يجب ألّا تبتلّ.",
          ),
        ),
        short(
          text("March, Four Years Later", "مارس، بعد أربع سنوات"),
          text(
            "The forecast says clear skies. Tariq brings two umbrellas anyway.",
            "تقول النشرة إن السماء صافية، لكنّ طارق يحضر مظلّتين.",
          ),
        ),
        short(
          text("The Last Dry Day", "آخر يوم جاف"),
          text("A ticket, a festival and a cloud the size of a hand.", "تذكرة سفر ومهرجان وغيمة بحجم كفّ."),
        ),
      ],
    ],
  },
  {
    kind: "series",
    slug: "four-degrees",
    name: text("Desert at Four Degrees", "الصحراء عند أربع درجات"),
    tag: text("The night shift of the Empty Quarter", "مناوبة الليل في الربع الخالي"),
    syn: text(
      "When the sun goes down, the sand fills up. Filmed over ninety winter nights with cameras that see by starlight: foxes, geckos, owls, and the oryx that came back.",
      "حين تغيب الشمس تمتلئ الرمال. صُوّر على مدى تسعين ليلة شتوية بكاميرات ترى بضوء النجوم: ثعالب وأبراص وبوم، والمها التي عادت.",
    ),
    year: 2024,
    maturity: YOUNG,
    genres: ["documentary", "family"],
    audio: ["en"],
    seasons: [
      [
        short(
          text("The Fox Hour", "ساعة الثعلب"),
          text(
            "A vixen has five mouths to feed and one night before the storm.",
            "ثعلبةٌ لديها خمسة أفواه تطعمها وليلة واحدة قبل العاصفة.",
          ),
        ),
        short(
          text("Footprints", "آثار الأقدام"),
          text(
            "One square metre of sand, one night, thirty-one visitors.",
            "متر مربّع واحد من الرمل، وليلة واحدة، وواحد وثلاثون زائراً.",
          ),
        ),
        short(
          text("The White Herd", "القطيع الأبيض"),
          text(
            "Fifty years after the last wild oryx, a calf stands up before dawn.",
            "بعد خمسين عاماً على آخر مها برّية، يقف عجلٌ على قدميه قبل الفجر.",
          ),
        ),
      ],
    ],
  },
  {
    kind: "series",
    slug: "clockwork-souk",
    name: text("The Clockwork Souk", "سوق الساعات العجيب"),
    tag: text("Closed by day. Alive by night.", "مغلقٌ نهاراً، حيٌّ ليلاً"),
    syn: text(
      "When the last shutter comes down, the toys of the old souk wake up and open shop for one another. Zayna, who is made of brass and worry, keeps the time for all of them.",
      "حين يُسدل آخر باب تستيقظ ألعاب السوق القديم وتفتح دكاكينها لبعضها. وزينة، المصنوعة من النحاس والقلق، تضبط الوقت للجميع.",
    ),
    year: 2025,
    maturity: ALL_AGES,
    genres: ["fantasy", "family", "animation"],
    audio: ["ar"],
    seasons: [
      [
        short(
          text("Five Past Midnight", "الثانية عشرة وخمس دقائق"),
          text(
            "The big clock is late, and nobody in the souk knows what to do with an extra hour.",
            "الساعة الكبيرة متأخرة، ولا أحد في السوق يعرف ماذا يفعل بساعة زائدة.",
          ),
        ),
        short(
          text("The Rust Rumour", "إشاعة الصدأ"),
          text(
            "Someone said someone squeaked. By dawn everybody has oil on their shoes.",
            "قال أحدهم إن أحدهم يصرّ، وبحلول الفجر تلطّخت كل الأحذية بالزيت.",
          ),
        ),
        short(
          text("A Spare Spring", "نابضٌ احتياطي"),
          text(
            "Zayna gives her own spring away, and has to learn to ask for help slowly.",
            "تهب زينة نابضها لغيرها، وعليها أن تتعلّم طلب المساعدة ببطء.",
          ),
        ),
      ],
    ],
  },
];
