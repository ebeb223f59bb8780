import {
  type ComponentType,
  createElement,
  type Ref,
  useCallback,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { Animated } from "react-native-web";
import { elementOf } from "./exports/find-node-handle";

type Plain = number | string;

interface Follower {
  update(): void;
  __getChildren(): Follower[];
}

/** An animated value or what is derived from one. */
interface Source {
  __getValue(): Plain;
  __addChild(follower: Follower): void;
  __removeChild(follower: Follower): void;
}

type Step = Readonly<Record<string, Plain | Source>>;

/** Styles that devices animate without re-rendering the component. */
interface Moving {
  opacity?: Plain | Source;
  transform?: string | readonly Step[];
}

interface AnimatedProps {
  style?: unknown;
  ref?: Ref<unknown>;
}

const isSource = (value: unknown): value is Source =>
  typeof value === "object" && value !== null && "__getValue" in value;

const plain = (value: Plain | Source): Plain => (isSource(value) ? value.__getValue() : value);

const plainSteps = (steps: readonly Step[]) =>
  steps.map((step) => Object.fromEntries(Object.entries(step).map(([name, value]) => [name, plain(value)])));

/** As a style that the view can be drawn with. */
const stateOf = ({ opacity, transform }: Moving) => ({
  ...(opacity !== undefined && { opacity: plain(opacity) }),
  ...(typeof transform === "object" && { transform: plainSteps(transform) }),
});

function* stylesIn(style: unknown): Generator<Record<string, unknown>> {
  if (Array.isArray(style)) for (const part of style) yield* stylesIn(part);
  else if (style && typeof style === "object") yield style as Record<string, unknown>;
}

function movingPart(style: unknown): Moving {
  const moving: Moving = {};
  for (const part of stylesIn(style)) {
    if (part.opacity !== undefined) moving.opacity = part.opacity as Moving["opacity"];
    if (part.transform !== undefined) moving.transform = part.transform as Moving["transform"];
  }
  return moving;
}

function sourcesOf({ opacity, transform }: Moving): Set<Source> {
  const steps = typeof transform === "object" ? transform.flatMap((step) => Object.values(step)) : [];
  return new Set([opacity, ...steps].filter(isSource));
}

const LENGTH = /^(translate|perspective)/;

const css = (name: string, value: Plain) =>
  `${name}(${typeof value === "number" && LENGTH.test(name) ? `${value}px` : value})`;

function write({ opacity, transform }: Moving, { style }: HTMLElement) {
  if (opacity !== undefined) style.opacity = String(plain(opacity));
  if (typeof transform === "object") {
    const steps = plainSteps(transform).flatMap((step) => Object.entries(step));
    style.transform = steps.map(([name, value]) => css(name, value)).join(" ");
  }
}

/** Whether nothing but opacity and transform is animated. */
function movesOnly({ style, ...props }: AnimatedProps): boolean {
  if (Object.values(props).some(isSource)) return false;
  for (const { opacity, transform, ...rest } of stylesIn(style)) {
    if (Object.values(rest).some(isSource)) return false;
  }
  return true;
}

/** Follows the animated values of a view and writes them into the page as they change. */
function useMoving(moving: Moving) {
  const view = useRef<unknown>(null);
  const latest = useRef(moving);
  const followed = useRef(new Set<Source>());
  const [follower] = useState<Follower>(() => ({
    __getChildren: () => [],
    update() {
      const element = elementOf(view.current);
      if (element) write(latest.current, element);
    },
  }));

  useLayoutEffect(() => {
    latest.current = moving;
    const sources = sourcesOf(moving);
    // The new ones first: a value that nobody follows any more stops where it is.
    for (const source of sources) if (!followed.current.has(source)) source.__addChild(follower);
    for (const source of followed.current) if (!sources.has(source)) source.__removeChild(follower);
    followed.current = sources;
  });

  useLayoutEffect(
    () => () => {
      for (const source of followed.current) source.__removeChild(follower);
      followed.current = new Set();
    },
    [follower],
  );
  return view;
}

function Moved({
  component,
  style,
  ref,
  ...props
}: AnimatedProps & { component: ComponentType<AnimatedProps> }) {
  const moving = movingPart(style);
  const view = useMoving(moving);
  const setView = useCallback(
    (instance: unknown) => {
      view.current = instance;
      if (typeof ref === "function") ref(instance);
      else if (ref) ref.current = instance;
    },
    [ref, view],
  );
  return createElement(component, { ...props, ref: setView, style: [style, stateOf(moving)] });
}

/**
 * The browser toolkit draws an animated component again for every frame. Here opacity and transform are written
 * into the page directly, as a device's own animations are.
 */
export function createAnimatedComponent<Component>(component: Component): Component {
  const inner = component as ComponentType<AnimatedProps>;
  const Redrawn = Animated.createAnimatedComponent(inner) as ComponentType<AnimatedProps>;
  const outer = (props: AnimatedProps) =>
    movesOnly(props) ? createElement(Moved, { ...props, component: inner }) : createElement(Redrawn, props);
  return outer as Component;
}
