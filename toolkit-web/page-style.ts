// A text of several lines that doesn't fit would show the top of its next line in its padding. It has a scroll
// timeline, and so the animation, only while it doesn't fit.
const STYLE = `
@keyframes end-with-last-line { from, to { clip-path: inset(-1em 0 0) content-box; } }
[data-lines] { overflow: hidden !important; animation: end-with-last-line 1s both; animation-timeline: scroll(self); }
[dir=auto] > div { display: inline-flex; }
::placeholder { unicode-bidi: plaintext; }
img[data-failed] { opacity: 0 !important; }
[data-scroll-view] { scrollbar-width: none; }
[data-scroll-snap=x] { scroll-snap-type: x mandatory; }
[data-scroll-snap=y] { scroll-snap-type: y mandatory; }
[data-scroll-snap] > div > * { scroll-snap-align: start; }
input:focus, textarea:focus, [tabindex="-1"]:focus { outline: none; }
@media (pointer: coarse) { :focus { outline: none; } }
[data-alert-button] { background: #45403a; color: inherit; }
[data-alert-button]:focus { background: #ece7df; color: #151311; }
`;

/** Screens draw their own focus on TV, and a field shows its caret only while it is edited. */
const TV_STYLE = `
:focus { outline: none; }
input:not([data-editing]), textarea:not([data-editing]) { caret-color: transparent; }
`;

/** Device defaults that a browser lacks: scroll bars, for one, take no room. */
export function addPageStyle(isTV: boolean) {
  const style = document.createElement("style");
  style.textContent = isTV ? STYLE + TV_STYLE : STYLE;
  document.head.append(style);
}
