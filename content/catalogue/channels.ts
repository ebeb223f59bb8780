import { type Channel, text } from "./records";

/** In the order of their numbers, from 1. */
export const CHANNELS: readonly Channel[] = [
  { slug: "sahil", name: text("Sahil One", "ساحل الأولى"), kids: false, stream: "live-studio" },
  { slug: "sahil-news", name: text("Sahil News", "ساحل الإخبارية"), kids: false, stream: "live-news" },
  { slug: "midan-1", name: text("Midan Sport 1", "ميدان الرياضية 1"), kids: false, stream: "live-sport" },
  { slug: "midan-2", name: text("Midan Sport 2", "ميدان الرياضية 2"), kids: false, stream: "live-sport" },
  { slug: "riwaya", name: text("Riwaya Drama", "رواية دراما"), kids: false, stream: "live-cinema" },
  { slug: "silver-reel", name: text("Silver Reel", "الشريط الفضّي"), kids: false, stream: "live-cinema" },
  { slug: "lamma", name: text("Lamma", "لَمّة"), kids: false, stream: "live-studio" },
  { slug: "darb", name: text("Darb", "درب"), kids: false, stream: "live-cinema" },
  { slug: "falak", name: text("Falak", "فَلَك"), kids: false, stream: "live-cinema" },
  { slug: "tannour", name: text("Tannour", "تنّور"), kids: false, stream: "live-studio" },
  { slug: "naghma", name: text("Naghma", "نغمة"), kids: false, stream: "live-studio" },
  { slug: "khuyoot", name: text("Khuyoot", "خيوط"), kids: false, stream: "live-studio" },
  { slug: "zaatoor", name: text("Zaatoor", "زعتور"), kids: true, stream: "live-kids" },
  { slug: "nahla", name: text("Nahla Junior", "نحلة الصغار"), kids: true, stream: "live-kids" },
];
