import type { ViewTree } from "./view-tree";

/** Where horizontal scroll views stand. From right to left, Android drops the offset that they are mounted with. */
export function createScrolling(views: ViewTree, isRightToLeft: boolean) {
  const offsets = new Map<number, number>();

  views.onMount((mounted, before) => {
    if (isRightToLeft) return;
    for (const [tag, { node }] of mounted) {
      const offset = node.props.contentOffset as { x: number } | undefined;
      if (offset && !before.has(tag)) offsets.set(tag, offset.x);
    }
  });
  views.onCommand((tag, name, args) => {
    if (name === "scrollTo") offsets.set(tag, Number(args[0]));
  });
  return { offsetOf: (tag: number) => offsets.get(tag) };
}
