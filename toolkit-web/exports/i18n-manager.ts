import { pageStorage } from "../page-storage";

const STORAGE_KEY = "toolkit.direction";
const storage = pageStorage("localStorage");

interface Choice {
  allowed: boolean;
  forced: boolean;
}

function storedChoice(): Choice {
  const stored = storage.get(STORAGE_KEY) ?? "";
  return { allowed: !stored.includes("refused"), forced: stored.includes("forced") };
}

const isRightToLeft = (language: string) => /^(ar|fa|he|ur)\b/.test(language);

function directionAtLoad(): boolean {
  const { allowed, forced } = storedChoice();
  return forced || (allowed && isRightToLeft(navigator.language));
}

/** Fixed until the page loads again, as the layout of a device is until the application restarts. */
const isRTL = directionAtLoad();
document.documentElement.dir = isRTL ? "rtl" : "ltr";

function store(change: Partial<Choice>) {
  const { allowed, forced } = { ...storedChoice(), ...change };
  storage.set(STORAGE_KEY, `${allowed ? "allowed" : "refused"} ${forced ? "forced" : "free"}`);
}

const I18nManager = {
  isRTL,
  doLeftAndRightSwapInRTL: false,
  allowRTL: (allowed: boolean) => store({ allowed }),
  forceRTL: (forced: boolean) => store({ forced }),
  swapLeftAndRightInRTL: () => {},
  getConstants: () => ({ isRTL, doLeftAndRightSwapInRTL: false }),
};

export default I18nManager;
