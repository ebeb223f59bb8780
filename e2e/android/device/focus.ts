import type { Clock } from "./clock";
import { isHidden, type Mounted, type ViewNode, type ViewTree } from "./view-tree";

const isTextField = ({ type }: ViewNode) => type === "AndroidTextInput";

const takesFocus = (node: ViewNode) =>
  isTextField(node) || node.props.focusable === true || node.props.hasTVPreferredFocus === true;

const SCROLL_VIEWS = ["RCTScrollView", "AndroidHorizontalScrollView"];

export interface FocusOptions {
  /** Elsewhere, in touch mode, nothing takes the place of a control that is hidden. */
  isTV: boolean;
  clock: Clock;
  views: ViewTree;
  onChange(focused?: ViewNode): void;
}

/**
 * Focus as Android's `View` and React Native's `ReactViewGroup` handle it, but without the search by geometry that the
 * direction keys begin. A control asks only itself whether it is hidden, not the views around it.
 */
export function createFocus({ isTV, clock, views, onChange }: FocusOptions) {
  const destinations = new Map<number, readonly number[]>();
  /** By focus guide: the control that had focus last. */
  const remembered = new Map<number, number>();
  let focusedTag: number | undefined;
  /** By covered screen: the control in it that has focus as soon as the screen is back in the window. */
  const kept = new Map<number, number>();

  const isGuide = (node: ViewNode) =>
    !isTextField(node) && (node.props.autoFocus === true || (destinations.get(node.tag)?.length ?? 0) > 0);

  /** Outside touch mode, it takes focus itself where nothing inside does. */
  const isScroller = ({ type, props }: ViewNode) =>
    isTV && SCROLL_VIEWS.includes(type) && props.scrollEnabled !== false;

  const isAttached = (tag: number | undefined): tag is number => views.at(tag)?.isAttached === true;

  function* parentsOf(tag: number, tree: Mounted = views.mounted()) {
    for (let parent = tree.get(tag)?.parent; parent; parent = tree.get(parent.tag)?.parent) yield parent;
  }

  /** Not in a covered screen, which Android has taken out of the view around it. */
  const requestInside = ({ tag, children }: ViewNode): boolean =>
    children.some(
      (child) => !isHidden(child) && isAttached(child.tag) === isAttached(tag) && request(child.tag),
    );

  function enter(guide: ViewNode): boolean {
    const targets = destinations.get(guide.tag) ?? [];
    if (targets.length > 0) {
      const target = targets.find(isAttached);
      if (target === undefined) return false;
      if (request(target)) return true;
    }
    const last = remembered.get(guide.tag);
    if (!isAttached(last)) return requestInside(guide);
    request(last);
    // Whether it has taken focus or not.
    return true;
  }

  function release(tree: Mounted = views.mounted()) {
    const last = focusedTag === undefined ? undefined : tree.get(focusedTag)?.node;
    focusedTag = undefined;
    if (last) views.emit(last, "topBlur");
    onChange();
  }

  /** Android's `View` takes focus outside of a window too, where it takes none from the controls in the window. */
  function keep(node: ViewNode) {
    const { tag } = node;
    const screen = [...parentsOf(tag)].findLast((parent) => !isAttached(parent.tag));
    if (!screen || kept.get(screen.tag) === tag) return;
    const last = views.at(kept.get(screen.tag))?.node;
    if (last) views.emit(last, "topBlur");
    kept.set(screen.tag, tag);
    views.emit(node, "topFocus");
  }

  function take(tag: number) {
    release();
    focusedTag = tag;
    for (const parent of parentsOf(tag)) if (parent.props.autoFocus === true) remembered.set(parent.tag, tag);
  }

  function returnTo(screenTag: number, tag: number) {
    kept.delete(screenTag);
    if (!isAttached(tag)) return;
    take(tag);
    onChange(views.at(tag)?.node);
  }

  function request(tag: number): boolean {
    const view = views.at(tag);
    if (!view) return false;
    const { node } = view;
    if (isGuide(node)) return enter(node);
    if (!takesFocus(node)) {
      if (requestInside(node)) return true;
      if (!isScroller(node)) return false;
    }
    if (isHidden(node)) return false;
    if (!view.isAttached) {
      keep(node);
      return true;
    }
    if (tag === focusedTag) return true;
    take(tag);
    views.emit(node, "topFocus");
    onChange(node);
    return true;
  }

  /** A window whose focused view gives up focus looks for another view that takes it. */
  const requestAnywhere = () => views.roots().some(({ tag }) => request(tag));

  /**
   * The focus guide around a view that was removed sends focus to its first control, unless another one has asked. Without
   * a guide, the window gives it to any control: on a device with a touch screen, React Native's take it in touch mode too.
   */
  function recoverFrom(tag: number, before: Mounted) {
    release(before);
    if (!isTV) requestAnywhere();
    const guide = [...parentsOf(tag, before)].find((parent) => isAttached(parent.tag) && isGuide(parent));
    clock.after(0, () => {
      if (isTV && focusedTag === undefined && guide) requestInside(views.at(guide.tag)?.node ?? guide);
    });
  }

  views.onCommand((tag, name, args) => {
    if (name === "requestTVFocus" || name === "focus") request(tag);
    if (name === "blur" && tag === focusedTag) release();
    if (name === "setDestinations") destinations.set(tag, args[0] as number[]);
  });
  views.onMount((mounted, before) => {
    const focused = views.at(focusedTag);
    if (focusedTag !== undefined && !focused?.isAttached) recoverFrom(focusedTag, before);
    else if (
      focused &&
      !(focused.isShown && (takesFocus(focused.node) || isScroller(focused.node))) &&
      before.get(focused.node.tag)?.isShown
    ) {
      release();
      if (isTV) requestAnywhere();
    }
    for (const [screen, tag] of kept) if (!mounted.has(screen) || isAttached(screen)) returnTo(screen, tag);
    for (const [tag, { node, isShown }] of mounted) {
      const last = before.get(tag);
      // In a window without focus, the first view that may have it again gets it.
      const takesFocusAgain = isShown && takesFocus(node) && last?.isShown && !takesFocus(last.node);
      if (isTV && focusedTag === undefined && takesFocusAgain) request(tag);
      const wasPreferred = last?.node.props.hasTVPreferredFocus === true;
      // A text field doesn't know the property.
      if (node.props.hasTVPreferredFocus === true && !wasPreferred && !isTextField(node)) request(tag);
      if (isTextField(node) && node.props.autoFocus === true && !before.has(tag)) request(tag);
    }
  });

  return {
    request: (node: ViewNode) => request(node.tag),
    focused: () => views.at(focusedTag)?.node,
    /** A television never stays without focus: the first control of the screen gets it. */
    recover(screen: ViewNode) {
      if (focusedTag === undefined && isAttached(screen.tag)) request(screen.tag);
    },
  };
}

export type Focus = ReturnType<typeof createFocus>;
