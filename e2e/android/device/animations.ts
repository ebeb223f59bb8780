import type { Clock } from "./clock";

interface AnimationConfig {
  /** -1 without end. */
  iterations?: number;
  frames?: readonly number[];
  toValue?: number;
}

type Done = (result: { finished: boolean; value?: number }) => void;

const FRAME_MS = 1000 / 60;
const USUAL_FRAMES = 20;

/** The animations that run off the JS thread: only that they end is seen. */
export function createAnimations(clock: Clock) {
  const running = new Map<number, { timer: number; done: Done }>();
  return {
    /** Present, it would have commands sent as numbers. */
    queueAndExecuteBatchedOperations: undefined,
    startAnimatingNode(id: number, _node: number, config: AnimationConfig, done: Done) {
      if (config.iterations === -1) return;
      const end = () => {
        running.delete(id);
        done({ finished: true, value: config.toValue });
      };
      const frames = config.frames?.length ?? USUAL_FRAMES;
      running.set(id, { timer: clock.after(frames * FRAME_MS, end), done });
    },
    stopAnimation(id: number) {
      const animation = running.get(id);
      if (!animation) return;
      running.delete(id);
      clock.cancel(animation.timer);
      clock.after(0, () => animation.done({ finished: false }));
    },
    getValue: (_node: number, done: (value: number) => void) => clock.after(0, () => done(0)),
  };
}

export type Animations = ReturnType<typeof createAnimations>;
