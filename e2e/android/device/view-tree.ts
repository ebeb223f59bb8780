import type { Clock } from "./clock";
import type { Reporter } from "./report";

export interface ViewNode {
  tag: number;
  type: string;
  props: Record<string, unknown>;
  children: ViewNode[];
  /** By which React finds the component that an event belongs to. */
  handle: unknown;
}

/** A view in the hierarchy that was last mounted. */
export interface MountedView {
  node: ViewNode;
  parent: ViewNode | null;
  /** Not on a screen that another one covers, nor on that of another tab. */
  isAttached: boolean;
  /** Attached, and not hidden by a style. */
  isShown: boolean;
}

export type Mounted = ReadonlyMap<number, MountedView>;

type Measured = (...values: number[]) => void;
type CommandListener = (tag: number, name: string, args: readonly unknown[]) => void;
type EventHandler = (handle: unknown, name: string, event: Record<string, unknown>) => void;

const DISCRETE_EVENT = 1;

const copyOf = (node: ViewNode, props?: Record<string, unknown>, children = node.children): ViewNode => ({
  ...node,
  props: { ...node.props, ...props },
  children,
});

export const viewsUnder = (node: ViewNode): ViewNode[] =>
  node.children.flatMap((child) => [child, ...viewsUnder(child)]);

/** Only the screen on top of a stack is attached. */
const coversEarlier = (node: ViewNode) => node.type === "RNSScreenStack";

/** As the screen of another tab. */
const isDetached = ({ type, props }: ViewNode) => type === "RNSScreen" && props.activityState === 0;

export const isHidden = ({ props }: ViewNode) => props.display === "none";

const levelOf = ({ props }: ViewNode) => (props.position === "static" ? 0 : Number(props.zIndex ?? 0));

const byLevel = (children: readonly ViewNode[]) => [...children].sort((a, b) => levelOf(a) - levelOf(b));

/** The children that the platform takes out and puts back, because one before them has another `zIndex` now. */
function displaced(before: readonly ViewNode[], now: readonly ViewNode[]): ViewNode[] {
  const levels = new Map(before.map((child) => [child.tag, levelOf(child)]));
  const kept = byLevel(now.filter(({ tag }) => levels.has(tag)));
  const keptTags = new Set(kept.map(({ tag }) => tag));
  const last = byLevel(before).filter(({ tag }) => keptTags.has(tag));
  const from = kept.findIndex(({ tag }, index) => tag !== last[index]?.tag);
  return from < 0 ? [] : kept.slice(from).filter((child) => levels.get(child.tag) === levelOf(child));
}

export interface ViewTreeOptions {
  clock: Clock;
  reporter: Reporter;
  size: { width: number; height: number };
}

/** The views that React's renderer makes and changes. Without layout: every view is as large as the window. */
export function createViewTree({ clock, reporter, size }: ViewTreeOptions) {
  let roots: ViewNode[] = [];
  let mounted = new Map<number, MountedView>();
  let dispatch: EventHandler = () => {};
  /** By the last mounts: the views that were taken out and put back. */
  const putBack: ViewNode[] = [];
  const mountListeners: ((now: Mounted, before: Mounted) => void)[] = [];
  const commandListeners: CommandListener[] = [];
  let nextRoots: ViewNode[] | undefined;
  let commands: Parameters<CommandListener>[] = [];
  let isFrameRequested = false;

  function mount() {
    const before = mounted;
    mounted = new Map();
    const visit = (node: ViewNode, parent: ViewNode | null, isInWindow: boolean, isVisible: boolean) => {
      const isAttached = isInWindow && !isDetached(node);
      const isShown = isAttached && isVisible && !isHidden(node);
      mounted.set(node.tag, { node, parent, isAttached, isShown });
      if (node.type === "RCTRawText" && !parent?.type.endsWith("Text")) {
        reporter.crash(`Text outside of a <Text> component: ${node.props.text}`);
      }
      for (const child of node.children) {
        const isOnTop = !coversEarlier(node) || child === node.children.at(-1);
        visit(child, node, isAttached && isOnTop, isShown);
      }
    };
    for (const root of roots) visit(root, null, true, true);
    for (const [tag, { node }] of mounted) {
      const last = before.get(tag)?.node;
      if (last && last !== node) putBack.push(...displaced(last.children, node.children));
    }
    for (const listener of mountListeners) listener(mounted, before);
  }

  function run(command: Parameters<CommandListener>) {
    for (const listener of commandListeners) listener(...command);
  }

  /** As `MountItemDispatcher` does it: commands come first, and wait only for views that aren't there yet. */
  function drawFrame() {
    isFrameRequested = false;
    const due = commands;
    commands = [];
    const early = due.filter(([tag]) => !mounted.has(tag));
    for (const command of due) if (!early.includes(command)) run(command);
    if (nextRoots) {
      roots = nextRoots;
      nextRoots = undefined;
      mount();
    }
    early.forEach(run);
  }

  function requestFrame() {
    if (isFrameRequested) return;
    isFrameRequested = true;
    clock.after(0, drawFrame);
  }

  const box = () => [0, 0, size.width, size.height];
  const measuring = {
    measure: (_node: ViewNode, done: Measured) => done(...box(), 0, 0),
    measureInWindow: (_node: ViewNode, done: Measured) => done(...box()),
    measureLayout: (_node: ViewNode, _to: ViewNode, _failed: unknown, done: Measured) => done(...box()),
    getBoundingClientRect: box,
    setNativeProps: (node: ViewNode, props: Record<string, unknown>) => void Object.assign(node.props, props),
  };

  /** The renderer's interface; mounted nodes can't be changed, so it makes copies. */
  const uiManager = {
    ...measuring,
    createNode: (
      tag: number,
      type: string,
      _root: number,
      props: Record<string, unknown>,
      handle: unknown,
    ): ViewNode => ({ tag, type, props: { ...props }, children: [], handle }),
    cloneNode: (node: ViewNode) => copyOf(node),
    cloneNodeWithNewProps: (node: ViewNode, props: Record<string, unknown>) => copyOf(node, props),
    cloneNodeWithNewChildren: (node: ViewNode, children: ViewNode[] = []) => copyOf(node, {}, children),
    cloneNodeWithNewChildrenAndProps: (
      node: ViewNode,
      ...rest: [Record<string, unknown>] | [ViewNode[], Record<string, unknown>]
    ) => (rest.length === 1 ? copyOf(node, rest[0], []) : copyOf(node, rest[1], rest[0])),
    createChildSet: (): ViewNode[] => [],
    appendChild: (parent: ViewNode, child: ViewNode) => void parent.children.push(child),
    appendChildToSet: (set: ViewNode[], child: ViewNode) => void set.push(child),
    completeRoot(_root: number, set: ViewNode[]) {
      nextRoots = set;
      requestFrame();
    },
    registerEventHandler(handler: EventHandler) {
      dispatch = handler;
    },
    dispatchCommand(node: ViewNode, name: string, args: readonly unknown[]) {
      commands.push([node.tag, name, args]);
      requestFrame();
    },
    findShadowNodeByTag_DEPRECATED: (tag: number) => mounted.get(tag)?.node ?? null,
    setIsJSResponder() {},
    sendAccessibilityEvent() {},
    configureNextLayoutAnimation() {},
    unstable_DefaultEventPriority: 0,
    unstable_DiscreteEventPriority: DISCRETE_EVENT,
    unstable_ContinuousEventPriority: 2,
    unstable_IdleEventPriority: 3,
    unstable_getCurrentEventPriority: () => 0,
  };
  Object.assign(globalThis, { nativeFabricUIManager: uiManager });

  return {
    onMount: (listener: (now: Mounted, before: Mounted) => void) => void mountListeners.push(listener),
    onCommand: (listener: CommandListener) => void commandListeners.push(listener),
    emit(node: ViewNode, name: string, event: Record<string, unknown> = {}) {
      reporter.guard(() => dispatch(node.handle, name, { target: node.tag, ...event }));
    },
    mounted: (): Mounted => mounted,
    putBack: (): readonly ViewNode[] => putBack,
    roots: (): readonly ViewNode[] => roots,
    at: (tag: number | undefined) => (tag === undefined ? undefined : mounted.get(tag)),
    shown: () => [...mounted.values()].filter(({ isShown }) => isShown).map(({ node }) => node),
    /** For the renderer's own references to views. */
    domModule: {
      ...measuring,
      linkRootNode: (tag: number): ViewNode => ({
        tag,
        type: "Root",
        props: {},
        children: [],
        handle: undefined,
      }),
      getParentNode: ({ tag }: ViewNode) => mounted.get(tag)?.parent?.handle,
      isConnected: ({ tag }: ViewNode) => mounted.has(tag),
      getChildNodes: () => [],
    },
  };
}

export type ViewTree = ReturnType<typeof createViewTree>;
