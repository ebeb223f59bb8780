/*
 * Holds the catalogue's people as fixed data, each entry pairing a slug with a name built by
 * `text` in English and then Arabic.
 */
import { type Person, text } from "./records";

/**
 * Slugs are distinct throughout. Roles form a list because one person can hold several:
 * mona-sarraj is both director and creator.
 */
export const PEOPLE: readonly Person[] = [
  { slug: "hessa-al-marzam", name: text("Hessa Al Marzam", "حصة المرزم"), roles: ["cast"] },
  { slug: "tariq-benhaddou", name: text("Tariq Benhaddou", "طارق بنحدّو"), roles: ["cast"] },
  { slug: "mona-sarraj", name: text("Mona Sarraj", "منى السرّاج"), roles: ["director", "creator"] },
  { slug: "yaqoub-al-dhahi", name: text("Yaqoub Al Dhahi", "يعقوب الضاحي"), roles: ["director"] },
  { slug: "rima-kanaani", name: text("Rima Kanaani", "ريما كنعاني"), roles: ["cast"] },
  { slug: "omar-tahboush", name: text("Omar Tahboush", "عمر طهبوش"), roles: ["cast"] },
  { slug: "leena-varghese", name: text("Leena Varghese", "لينا فارغيز"), roles: ["creator"] },
  { slug: "saif-al-qubaib", name: text("Saif Al Qubaib", "سيف القبيب"), roles: ["cast"] },
];
