import type { Clock } from "./clock";
import type { Focus } from "./focus";
import type { ViewNode, ViewTree } from "./view-tree";

/** How long a screen takes to slide in. */
const TRANSITION_MS = 200;
const IMAGE_LOAD_MS = 10;

interface ViewEventOptions {
  isTV: boolean;
  clock: Clock;
  views: ViewTree;
  focus: Focus;
  size: { width: number; height: number };
  insets: { top: number; bottom: number; left: number; right: number };
}

/** The events that views send by themselves once they are on the screen. */
export function startViewEvents({ isTV, clock, views, focus, size, insets }: ViewEventOptions) {
  const lengthOf = (value: unknown, whole: number) => (typeof value === "number" ? value : whole);

  const layoutOf = ({ props }: ViewNode) => ({
    x: 0,
    y: 0,
    width: lengthOf(props.width, size.width),
    height: lengthOf(props.height, size.height),
  });

  function tellMounted(node: ViewNode) {
    const tell = (name: string, event?: Record<string, unknown>, ms = 0) =>
      clock.after(ms, () => views.emit(node, name, event));
    if (node.props.onLayout) tell("topLayout", { layout: layoutOf(node) });
    if (node.type === "RNCSafeAreaProvider") {
      tell("topInsetsChange", { insets, frame: { x: 0, y: 0, ...size } });
    }
    if (node.type === "RCTModalHostView") tell("topShow");
    if (node.type === "RCTImageView") {
      tell("topLoad", { source: {} }, IMAGE_LOAD_MS);
      tell("topLoadEnd", {}, IMAGE_LOAD_MS);
    }
  }

  function showScreen(screen: ViewNode) {
    clock.after(TRANSITION_MS, () => {
      if (isTV) focus.recover(screen);
      views.emit(screen, "topWillAppear");
      views.emit(screen, "topAppear");
    });
  }

  views.onMount((mounted, before) => {
    for (const [tag, { node, isShown }] of mounted) {
      const last = before.get(tag);
      if (node.type === "RNSScreen" && isShown && !last?.isShown) showScreen(node);
      if (!last) tellMounted(node);
    }
  });
}
