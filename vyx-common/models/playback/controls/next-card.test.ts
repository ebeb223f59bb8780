import { describe, expect, it } from "vitest";
import { NEXT_OFF, type NextCardEvent, type NextCardState, nextCard } from "./next-card";

describe("the next episode's card", () => {
  const credits = (autoplay: boolean, chain = 0, countdownSec = 2): NextCardEvent => ({
    type: "credits",
    autoplay,
    chain,
    countdownSec,
  });
  const after = (...events: NextCardEvent[]) => events.reduce<NextCardState>(nextCard, NEXT_OFF);

  it.each<[string, NextCardEvent[], NextCardState]>([
    ["counts down to the next episode", [credits(true), "tick", "tick"], { phase: "go" }],
    ["stays when it was told to go", [credits(true), "tick", "tick", "before-credits"], { phase: "go" }],
    ["waits without autoplay", [credits(false), "tick"], { phase: "waiting" }],
    ["waits after a cancel", [credits(true), "cancel"], { phase: "waiting" }],
    ["counts again", [credits(false), { type: "again", countdownSec: 0 }], { phase: "counting", left: 1 }],
    ["asks after three episodes", [credits(true, 3), "tick"], { phase: "still-watching" }],
    ["goes away before the credits", [credits(true, 3), "before-credits"], NEXT_OFF],
    [
      "counts once the viewer is still there",
      [credits(true, 3), { type: "continue", countdownSec: 8 }],
      { phase: "counting", left: 8 },
    ],
  ])("%s", (_, events, state) => expect(after(...events)).toEqual(state));
});
