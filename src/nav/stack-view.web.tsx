import type { ParamListBase, StackNavigationState } from "@react-navigation/native";
import type { NativeStackNavigationOptions } from "@react-navigation/native-stack";
import {
  type CSSProperties,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { tokens } from "../ui/theme/tokens";

type Animation = NativeStackNavigationOptions["animation"];

interface Descriptor {
  options: NativeStackNavigationOptions;
  render(): ReactNode;
}

interface StackViewProps {
  state: StackNavigationState<ParamListBase>;
  descriptors: Readonly<Record<string, Descriptor>>;
  /** Called once a screen has finished opening, or is back on top. */
  onOpened(routeKey: string): void;
}

const FILL: CSSProperties = { position: "absolute", inset: 0, flexDirection: "column" };

function startOf(animation: Animation): Keyframe | undefined {
  if (animation === "fade") return { opacity: 0 };
  if (animation === "slide_from_bottom") return { transform: "translateY(100%)" };
  if (animation === "slide_from_right") {
    return { transform: `translateX(${document.documentElement.dir === "rtl" ? "-100%" : "100%"})` };
  }
  return undefined;
}

/** Moves a screen in; the promise settles once it is in its place, also when there is nothing to see. */
async function moveIn(scene: HTMLElement | null, animation: Animation): Promise<void> {
  const start = startOf(animation);
  if (!scene?.animate || !start || matchMedia("(prefers-reduced-motion: reduce)").matches) return;
  await scene.animate([start, {}], {
    duration: tokens.motion.duration.slow,
    easing: `cubic-bezier(${tokens.motion.easing.settle})`,
  }).finished;
}

/**
 * Shows the stack's top screen. The one beneath stays in sight while the next moves over it, then it is hidden: what
 * can't be seen takes no focus and costs no layout.
 */
export function StackView({ state, descriptors, onOpened }: StackViewProps) {
  const top = state.routes[state.index]?.key ?? "";
  const animation = descriptors[top]?.options.animation;
  const [settled, setSettled] = useState(top);
  const scene = useRef<HTMLDivElement>(null);

  const below = state.routes.findIndex(({ key }) => key === settled);
  const isPushed = below >= 0 && below < state.index;

  // At once: between two screens the remote control would act on nothing.
  useLayoutEffect(() => {
    if (top === settled) return;
    // A control that wants focus as it appears has it by then.
    queueMicrotask(() => {
      if (!scene.current?.contains(document.activeElement)) scene.current?.requestTVFocus();
    });
  }, [top, settled]);

  const open = useEffectEvent(async (isCurrent: () => boolean) => {
    // Called later even without an animation, as on devices: first the change of screens, then its end.
    await (isPushed && moveIn(scene.current, animation).catch(() => {}));
    if (!isCurrent()) return;
    setSettled(top);
    onOpened(top);
  });
  useEffect(() => {
    let current = top !== "";
    void open(() => current);
    return () => {
      current = false;
    };
  }, [top]);

  return state.routes.map(({ key, name }) => {
    const isTop = key === top;
    const isSeen = isTop || (isPushed && key === settled);
    return (
      <div
        key={key}
        data-route={name}
        ref={isTop ? scene : undefined}
        inert={!isTop}
        style={{ ...FILL, display: isSeen ? "flex" : "none" }}
      >
        {descriptors[key]?.render()}
      </div>
    );
  });
}
