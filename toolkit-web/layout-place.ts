import type { LayoutChangeEvent } from "react-native";
import { UIManager } from "react-native-web";

/** react-native-web reports a view's new size but not its new place. It keeps the view's handler on the element. */
const HANDLER = "__reactLayoutHandler";

type Report = (event: LayoutChangeEvent) => void;

/** The view that an event of its layout is about. */
export const viewOf = ({ nativeEvent }: LayoutChangeEvent) =>
  (nativeEvent as unknown as { target: HTMLElement }).target;

const places = new WeakMap<Element, string>();

const placeOf = ({ offsetLeft, offsetTop }: HTMLElement) => `${offsetLeft},${offsetTop}`;

function tellMoved(view: HTMLElement & { [HANDLER]?: Report }) {
  const known = places.get(view);
  if (known === undefined || known === placeOf(view)) return;
  UIManager.measure(view as unknown as number, (x, y, width, height) => {
    const nativeEvent = { layout: { x, y, width, height }, target: view };
    view[HANDLER]?.({ nativeEvent } as unknown as LayoutChangeEvent);
  });
}

/** A view moves when something beside it grows or goes, and that changes the size of their parent. */
const parents = new ResizeObserver((changes) => {
  for (const { target } of changes) {
    for (const view of target.children) if (view instanceof HTMLElement) tellMoved(view);
  }
});

/** The handler of a view's layout, called for a new place as well as for a new size. */
export const withPlace =
  (report: Report): Report =>
  (event) => {
    const view = viewOf(event);
    if (!places.has(view) && view.parentElement) parents.observe(view.parentElement);
    places.set(view, placeOf(view));
    report(event);
  };
