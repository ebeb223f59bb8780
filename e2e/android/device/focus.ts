import type { MountedView, ViewNode, ViewTree } from "./view-tree";
import { viewsUnder } from "./view-tree";

const isTextField = ({ type }: ViewNode) => type === "AndroidTextInput";

/** Focus as `ReactViewGroup` handles it, but without the search by geometry that the direction keys begin. */
export function createFocus(views: ViewTree, onChange: (focused?: ViewNode) => void) {
  const destinations = new Map<number, readonly number[]>();
  /** By focus guide: the control that had focus last. */
  const remembered = new Map<number, number>();
  let focusedTag: number | undefined;

  const isGuide = (node: ViewNode) =>
    !isTextField(node) && (node.props.autoFocus === true || (destinations.get(node.tag)?.length ?? 0) > 0);

  const takesFocus = ({ node, isShown }: MountedView) =>
    isShown &&
    (isTextField(node) || node.props.focusable === true || node.props.hasTVPreferredFocus === true) &&
    !isGuide(node);

  const takesFocusAt = ({ tag }: ViewNode) => {
    const view = views.at(tag);
    return view !== undefined && takesFocus(view);
  };

  function enter(guide: ViewNode): boolean {
    const candidates = [
      ...(destinations.get(guide.tag) ?? []),
      remembered.get(guide.tag),
      viewsUnder(guide).find(takesFocusAt)?.tag,
    ];
    return candidates.some((tag) => tag !== undefined && tag !== guide.tag && request(tag));
  }

  function release() {
    const last = views.at(focusedTag)?.node;
    focusedTag = undefined;
    if (last) views.emit(last, "topBlur");
    onChange();
  }

  function request(tag: number): boolean {
    const view = views.at(tag);
    if (!view) return false;
    if (isGuide(view.node)) return enter(view.node);
    if (!takesFocus(view)) return false;
    if (tag === focusedTag) return true;
    release();
    focusedTag = tag;
    for (let { parent } = view; parent; parent = views.at(parent.tag)?.parent ?? null) {
      if (parent.props.autoFocus === true) remembered.set(parent.tag, tag);
    }
    views.emit(view.node, "topFocus");
    onChange(view.node);
    return true;
  }

  views.onCommand((tag, name, args) => {
    if (name === "requestTVFocus" || name === "focus") request(tag);
    if (name === "blur" && tag === focusedTag) release();
    if (name === "setDestinations") destinations.set(tag, args[0] as number[]);
  });
  views.onMount((mounted, before) => {
    if (focusedTag !== undefined && !views.at(focusedTag)?.isShown) {
      const last = before.get(focusedTag)?.node;
      focusedTag = undefined;
      if (last) views.emit(last, "topBlur");
      onChange();
    }
    for (const [tag, { node }] of mounted) {
      const wasPreferred = before.get(tag)?.node.props.hasTVPreferredFocus === true;
      if (node.props.hasTVPreferredFocus === true && !wasPreferred) request(tag);
      if (isTextField(node) && node.props.autoFocus === true && !before.has(tag)) request(tag);
    }
  });

  return {
    request: (node: ViewNode) => request(node.tag),
    focused: () => views.at(focusedTag)?.node,
    /** A television never stays without focus: the first control of the screen gets it. */
    recover(screen: ViewNode) {
      if (focusedTag === undefined) viewsUnder(screen).some((view) => request(view.tag));
    },
  };
}

export type Focus = ReturnType<typeof createFocus>;
