import { isTV } from "../device";
import { elementOf } from "./find-node-handle";

let liveRegion: HTMLElement | undefined;

function regionForAnnouncements(): HTMLElement {
  if (liveRegion?.isConnected) return liveRegion;
  liveRegion = document.createElement("div");
  liveRegion.dataset.announcements = "true";
  liveRegion.setAttribute("aria-live", "polite");
  liveRegion.style.cssText = "position:fixed;width:1px;height:1px;overflow:hidden;clip-path:inset(50%)";
  return document.body.appendChild(liveRegion);
}

/** A new paragraph each time, so that the same words are read out again. */
function announceForAccessibility(announcement: string) {
  const words = document.createElement("p");
  words.textContent = announcement;
  regionForAnnouncements().replaceChildren(words);
}

/** On TV the reader follows the remote control's focus, which it must not move. */
function setAccessibilityFocus(handle: number) {
  const element = isTV() ? null : elementOf(handle);
  if (!element) return;
  if (element.tabIndex < 0) element.tabIndex = -1;
  element.focus();
}

const reducedMotion = () => matchMedia("(prefers-reduced-motion: reduce)");

function addEventListener(name: string, listener: (isOn: boolean) => void) {
  if (name !== "reduceMotionChanged") return { remove: () => {} };
  const query = reducedMotion();
  const emit = (event: MediaQueryListEvent) => listener(event.matches);
  query.addEventListener("change", emit);
  return { remove: () => query.removeEventListener("change", emit) };
}

/** A page can't find out. */
const no = () => Promise.resolve(false);

const AccessibilityInfo = {
  addEventListener,
  announceForAccessibility,
  announceForAccessibilityWithOptions: announceForAccessibility,
  setAccessibilityFocus,
  isReduceMotionEnabled: () => Promise.resolve(reducedMotion().matches),
  isScreenReaderEnabled: no,
  isAccessibilityServiceEnabled: no,
  isBoldTextEnabled: no,
  isGrayscaleEnabled: no,
  isInvertColorsEnabled: no,
  isReduceTransparencyEnabled: no,
  prefersCrossFadeTransitions: no,
};

export default AccessibilityInfo;
