/*
 * Describes what each channel shows in a day, as data from which a schedule can be laid out. Each
 * grid separates programmes pinned to a clock time from a looser pool for the hours between them.
 * Entries are built from the inside out: `on` makes a programme from its two names and its length,
 * and `at` wraps that result when it needs a start time, so pool entries skip the second step.
 * Programmes that show a catalogue title refer to it by slug alone. Everything is computed once,
 * when the module loads, and no state changes afterwards.
 */
import type { LocalText } from "vyx-common/models/content";
import { text } from "./records";

/** A programme that a channel repeats through the fortnight. */
export interface ProgrammeTemplate {
  /**
   * What the schedule calls the programme, which may differ from the title it shows: the entry for
   * falconers-debt is announced as "Tonight's Premiere: The Falconer's Debt".
   */
  name: LocalText;
  /**
   * Length of the slot in whole minutes, not the running time of what is shown. Pearl Ledger gets
   * 60 here although its episodes run from 45 to 52 minutes, and tin-whale gets 30 for episodes of
   * 25. Changing it on an anchor moves that anchor's end, so check it against the start of the
   * next one.
   */
  min: number;
  /** Slug of the catalogue's title that it shows. */
  title?: string;
  /**
   * The type admits only `true`, so a programme that isn't live leaves the key out; writing
   * `false` doesn't compile. Test it for truthiness, since absence is the sole other state.
   */
  live?: true;
  /**
   * Zero is a real value here, used on the children's titles such as moon-goat, and differs from
   * leaving the key out. Code that reads it must therefore compare with undefined or use `??`,
   * because a truthiness test would merge the two. The number is written by hand for each entry
   * and isn't taken from the title: quiet-ward carries 3 both on sahil and on riwaya, so a change
   * has to reach both places. It can also stand without a title, as on The Seventh Guest.
   */
  mat?: number;
}

/**
 * The types don't enforce how anchors relate, but every grid below keeps them in ascending order,
 * without overlap and finished by midnight. On midan-1 the 18:30 match lasts 135 minutes and ends
 * at 20:45, exactly when the next begins. The remaining time belongs to the pool: sahil's anchors
 * take 360 of the day's 1440 minutes and leave 1080, while one pass through its pool covers 450,
 * so a single pass can't fill the day. Keep both rules when adding an anchor or lengthening one.
 */
export interface ChannelGrid {
  /** On air at the same local time every day, as minutes after midnight. */
  anchors: readonly (ProgrammeTemplate & { at: number })[];
  /** Fills the day between the anchors. */
  pool: readonly ProgrammeTemplate[];
}

/**
 * Builds one programme, with `more` supplying the optional fields. When it is omitted, the empty
 * default spreads to nothing, so title, live and mat are absent keys rather than keys set to
 * undefined. The spread comes last, which means a name or min passed in `more` would replace the
 * positional one; the calls below pass only the optional fields. Every call returns a new object,
 * even when several share the same `more`.
 */
const on = (
  en: string,
  ar: string,
  min: number,
  more: Partial<ProgrammeTemplate> = {},
): ProgrammeTemplate => ({
  name: text(en, ar),
  min,
  ...more,
});
/**
 * Pins a programme to a start time by copying it and adding the minutes after midnight, leaving
 * the object it was given unchanged. For example, `at(22, 10, …)` gives 22 * 60 + 10 = 1330, and
 * the 110-minute film placed there ends at 1440, which is midnight. Hours follow the 24-hour clock
 * and neither number is checked: an hour of 24 would yield 1440, a start beyond the day's last
 * minute, 1439.
 */
const at = (hour: number, minute: number, programme: ProgrammeTemplate) => ({
  ...programme,
  at: hour * 60 + minute,
});
/**
 * `as const` is needed: without it `live` would widen to boolean, and `on` would reject the object
 * because the field accepts only `true`. Sharing one object is harmless since `on` spreads its
 * contents into each programme. Where another option is needed too, as on Fight Corner, the
 * literal is written out in the call and takes its type from the parameter.
 */
const LIVE = { live: true } as const;

/** By channel slug. */
export const GRIDS: Readonly<Record<string, ChannelGrid>> = {
  sahil: {
    anchors: [
      at(7, 0, on("Good Morning, Coast", "صباح الساحل", 120, LIVE)),
      at(13, 0, on("Midday at Sahil", "ظهيرة ساحل", 60, LIVE)),
      at(20, 0, on("Cardamom House", "بيت الهيل", 60, { title: "cardamom-house" })),
      at(21, 0, on("The Pearl Ledger", "دفتر اللؤلؤ", 60, { title: "pearl-ledger", mat: 3 })),
      at(22, 0, on("Late Coffee with Nadia", "قهوة متأخرة مع نادية", 60, LIVE)),
    ],
    pool: [
      on("Open House", "بيت مفتوح", 60),
      on("The Long Table", "المائدة الطويلة", 45),
      on("Second Chance Workshop", "ورشة الفرصة الثانية", 60),
      on("Neighbours", "الجيران", 30),
      on("Yesterday's Street", "شارع الأمس", 45),
      on("Under One Rain", "تحت مطرٍ واحد", 60, { title: "under-one-rain" }),
      on("Ask the Judge", "اسأل القاضي", 60),
      on("Ten Questions", "عشرة أسئلة", 30),
      on("The Quiet Ward", "الجناح الهادئ", 60, { title: "quiet-ward", mat: 3 }),
    ],
  },
  "sahil-news": {
    anchors: [
      at(6, 0, on("First Light", "أول الضوء", 120, LIVE)),
      at(12, 0, on("The Noon Bulletin", "نشرة الظهيرة", 60, LIVE)),
      at(18, 0, on("Gulf Tonight", "الخليج الليلة", 60, LIVE)),
      at(21, 0, on("The Nine O'Clock", "التاسعة", 60, LIVE)),
      at(23, 30, on("Tomorrow's Papers", "صحف الغد", 30, LIVE)),
    ],
    pool: [
      on("Headlines", "العناوين", 30, LIVE),
      on("Markets Live", "الأسواق مباشر", 60, LIVE),
      on("The Weather Room", "غرفة الطقس", 30, LIVE),
      on("Three Sides", "ثلاث جهات", 60),
      on("On the Map", "على الخريطة", 45),
      on("Harbour and Trade", "الميناء والتجارة", 45),
      on("The Interview", "المقابلة", 60),
      on("Correspondents", "مراسلون", 45),
    ],
  },
  "midan-1": {
    anchors: [
      at(9, 0, on("Morning Warm-up", "إحماء الصباح", 60, LIVE)),
      at(17, 30, on("The Line-up", "التشكيلة", 60, LIVE)),
      at(18, 30, on("Lantern Cup: Live", "كأس الفانوس: مباشر", 135, LIVE)),
      at(20, 45, on("Lantern Cup: Late Kick-off", "كأس الفانوس: مباراة السهرة", 135, LIVE)),
      at(23, 0, on("Full Time", "صافرة النهاية", 60, LIVE)),
    ],
    pool: [
      on("Lantern Cup Highlights", "ملخّص كأس الفانوس", 60),
      on("The Bench", "دكّة البدلاء", 45),
      on("Classic Finals", "نهائيات لا تُنسى", 90),
      on("Number Ten", "الرقم عشرة", 30),
      on("Goalkeepers' Union", "نادي الحرّاس", 45),
      on("Inside the Academy", "داخل الأكاديمية", 60),
    ],
  },
  "midan-2": {
    anchors: [
      at(6, 30, on("Camel Racing: Dawn Heats", "سباق الهجن: أشواط الفجر", 150, LIVE)),
      at(15, 30, on("Women's League Live", "دوري السيدات مباشر", 120, LIVE)),
      at(19, 0, on("Night Padel", "بادل الليل", 120, LIVE)),
      at(21, 0, on("Fight Corner", "ركن النزال", 120, { live: true, mat: 3 })),
    ],
    pool: [
      on("Falcon Sprint", "سرعة الصقور", 60),
      on("Dhow Sailing Tour", "جولة المحامل الشراعية", 90),
      on("Rally Diary", "يوميات الرالي", 45),
      on("Track and Field", "مضمار وميدان", 60),
      on("Small Boards, Big Waves", "ألواح صغيرة وأمواج كبيرة", 45),
      on("The Endurance Ride", "سباق القدرة", 120),
    ],
  },
  riwaya: {
    anchors: [
      at(19, 0, on("The Quiet Ward", "الجناح الهادئ", 60, { title: "quiet-ward", mat: 3 })),
      at(20, 0, on("Daughters of the Harbour", "بنات الميناء", 60)),
      at(21, 0, on("The Seventh Guest", "الضيف السابع", 60, { mat: 3 })),
      at(22, 0, on("The Pearl Ledger", "دفتر اللؤلؤ", 60, { title: "pearl-ledger", mat: 3 })),
    ],
    pool: [
      on("Old Walls", "جدران قديمة", 60),
      on("A Season of Figs", "موسم التين", 60),
      on("The Contract", "العقد", 45, { mat: 2 }),
      on("Letters from Zanzibar", "رسائل من زنجبار", 60),
      on("Under One Rain", "تحت مطرٍ واحد", 60, { title: "under-one-rain" }),
      on("House Number Nine", "البيت رقم تسعة", 45),
      on("Majlis of Thieves", "مجلس اللصوص", 45, { title: "majlis-of-thieves", mat: 2 }),
    ],
  },
  "silver-reel": {
    anchors: [
      at(18, 0, on("Letters to a Lighthouse", "رسائل إلى المنارة", 120, { title: "lighthouse" })),
      at(
        20,
        0,
        on("Tonight's Premiere: The Falconer's Debt", "العرض الأول: دَين الصقّار", 130, {
          title: "falconers-debt",
          mat: 3,
        }),
      ),
      at(22, 10, on("Smoke over the Creek", "دخان فوق الخور", 110, { title: "smoke-over-creek", mat: 4 })),
    ],
    pool: [
      on("The Black-and-White Hour", "ساعة الأبيض والأسود", 90),
      on("Offside, My Heart", "تسلّل يا قلبي", 110, { title: "offside" }),
      on("The Last Dhow to Muscat", "آخر بوم إلى مسقط", 130, { title: "last-dhow", mat: 2 }),
      on("My Uncle, Minister of Nothing", "خالي وزير اللاشيء", 105, { title: "minister-of-nothing" }),
      on("Cutting Room", "غرفة المونتاج", 45),
      on("Short Reels", "أشرطة قصيرة", 60),
      on("Ninety Floors Down", "تسعون طابقاً إلى الأسفل", 115, { title: "ninety-floors", mat: 4 }),
    ],
  },
  lamma: {
    anchors: [
      at(8, 0, on("Breakfast for Nine", "فطور لتسعة", 60, LIVE)),
      at(17, 0, on("Family Feud of Flavours", "معركة النكهات", 60)),
      at(20, 30, on("The Big Lamma", "اللمّة الكبيرة", 90, LIVE)),
    ],
    pool: [
      on("Grandmother's Box", "صندوق الجدّة", 45),
      on("Hidden Talent", "موهبة مخفية", 60),
      on("Weekend Builders", "بنّاؤو العطلة", 60),
      on("Cousins", "أبناء العم", 30),
      on("The Wedding Planners", "منظّمو الأعراس", 60),
      on("Candid Corner", "الكاميرا في الركن", 30),
      on("The Boy Who Raced the Shamal", "الولد الذي سابق ريح الشمال", 100, { title: "shamal", mat: 0 }),
    ],
  },
  darb: {
    anchors: [
      at(19, 0, on("Seven Wells", "سبع آبار", 60, { title: "seven-wells", mat: 2 })),
      at(21, 0, on("The Frankincense Road", "طريق اللبان", 60)),
    ],
    pool: [
      on("Mountain Villages", "قرى الجبل", 45),
      on("Slow Train to Nowhere", "قطار بطيء إلى لا مكان", 60),
      on("One Bag", "حقيبة واحدة", 30),
      on("Islands of the Gulf", "جزر الخليج", 60),
      on("Old Roads, New Maps", "دروب قديمة وخرائط جديدة", 60),
      on("Night Markets", "أسواق الليل", 45),
      on("The Ferry", "العبّارة", 45),
      on("Above the Wadis", "فوق الأودية", 60),
    ],
  },
  falak: {
    anchors: [
      at(
        19,
        30,
        on("Desert at Four Degrees", "الصحراء عند أربع درجات", 60, { title: "four-degrees", mat: 1 }),
      ),
      at(21, 0, on("The Observatory", "المرصد", 60)),
      at(22, 0, on("Signal from the Dunes", "إشارة من الكثبان", 60, { title: "dune-signal", mat: 3 })),
    ],
    pool: [
      on("How the Tide Works", "كيف يعمل المدّ", 45),
      on("Small Machines", "آلات صغيرة", 30),
      on("Reef Builders", "بُناة الشعاب", 60),
      on("The Number Zero", "الرقم صفر", 60),
      on("Inside a Storm", "داخل العاصفة", 60),
      on("Mind Maps", "خرائط العقل", 45),
      on("Ancient Engineers", "مهندسون قدامى", 60),
    ],
  },
  tannour: {
    anchors: [
      at(12, 0, on("Lunch at One", "الغداء في الواحدة", 60, LIVE)),
      at(18, 0, on("Five Spices", "خمسة بهارات", 45)),
      at(20, 0, on("The Night Kitchen", "مطبخ الليل", 90, LIVE)),
    ],
    pool: [
      on("Bread and Fire", "خبز ونار", 45),
      on("Street Corner Chefs", "طهاة الناصية", 30),
      on("Fish Market, 5 a.m.", "سوق السمك، الخامسة فجراً", 45),
      on("Sweet Tooth", "حلو اللسان", 30),
      on("The Date Farmers", "مزارعو التمر", 60),
      on("One Pot", "قِدر واحد", 30),
      on("Rice Wars", "حروب الأرز", 60),
    ],
  },
  naghma: {
    anchors: [
      at(16, 0, on("Requests", "ما يطلبه المشاهدون", 90, LIVE)),
      at(21, 0, on("Naghma Live Sessions", "جلسات نغمة", 90, LIVE)),
      at(23, 0, on("Oud after Midnight", "عود بعد منتصف الليل", 60)),
    ],
    pool: [
      on("Morning Strings", "أوتار الصباح", 60),
      on("The Chart", "القائمة", 60),
      on("Sea Songs", "أغاني البحر", 45),
      on("Studio Two", "الاستديو الثاني", 60),
      on("Golden Voices", "أصوات ذهبية", 60),
      on("Rhythm Lab", "مختبر الإيقاع", 30),
    ],
  },
  khuyoot: {
    anchors: [
      at(11, 0, on("The Fitting Room", "غرفة القياس", 60, LIVE)),
      at(20, 0, on("Thread Count", "عدد الخيوط", 60)),
    ],
    pool: [
      on("Small Spaces", "مساحات صغيرة", 45),
      on("The Perfume Makers", "صنّاع العطور", 60),
      on("Before and After", "قبل وبعد", 45),
      on("Gold Street", "شارع الذهب", 45),
      on("Gardens in Glass", "حدائق من زجاج", 30),
      on("Made by Hand", "صُنع باليد", 60),
      on("The Collector", "جامع التحف", 45),
    ],
  },
  zaatoor: {
    anchors: [
      at(7, 0, on("Wake Up with Zaatoor", "اصحَ مع زعتور", 60, LIVE)),
      at(
        16,
        0,
        on("Captain Noora and the Tin Whale", "الكابتن نورة والحوت الصفيح", 30, {
          title: "tin-whale",
          mat: 0,
        }),
      ),
      at(16, 30, on("Hamdoon and the Moon Goat", "حمدون وعنزة القمر", 30, { title: "moon-goat", mat: 0 })),
      at(18, 0, on("The Clockwork Souk", "سوق الساعات العجيب", 30, { title: "clockwork-souk", mat: 0 })),
      at(19, 30, on("Bedtime, Pirates", "إلى النوم أيها القراصنة", 30)),
    ],
    pool: [
      on("The Invisible Football", "الكرة الخفيّة", 30),
      on("Robot Cousin", "ابن عمي الآلي", 30),
      on("Dino Wadi", "وادي الديناصورات", 30),
      on("Build It, Break It", "ابنِ ثم اهدم", 45),
      on("Sami Asks Why", "سامي يسأل لماذا", 30),
      on("Treasure Tide", "مدّ الكنوز", 30),
      on("Cartoon Hour", "ساعة الكرتون", 60),
      on("Mira and the Lantern Fish", "ميرا وسمكة الفانوس", 90, { title: "lantern-fish", mat: 0 }),
    ],
  },
  nahla: {
    anchors: [
      at(8, 0, on("Nahla's Garden", "حديقة نحلة", 60)),
      at(18, 30, on("Goodnight, Little Date", "تصبحين على خير يا تمرة", 30)),
    ],
    pool: [
      on("Count with Camels", "عُدّ مع الجِمال", 30),
      on("Colours of the Souk", "ألوان السوق", 30),
      on("Alif, Ba, Boat", "ألف باء بحر", 30),
      on("The Sleepy Cloud", "الغيمة النعسانة", 30),
      on("Soft Songs", "أغانٍ ناعمة", 60),
      on("Where Is Turtle?", "أين السلحفاة؟", 30),
      on("Little Hands", "أيادٍ صغيرة", 45),
    ],
  },
};
