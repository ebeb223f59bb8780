import { expect, it } from "vitest";
import { type KnownPlaces, newestPlace } from "./newest-place";

const EARLY = 1000;
const LATE = 2000;
const responded = { isResumeCurrent: true, isComplete: false };
const complete = { isResumeCurrent: true, isComplete: true };
const unanswered = { isResumeCurrent: false, isComplete: false };

const cases: [string, KnownPlaces, number, ("just now" | "uncertain")?][] = [
  [
    "what the viewer chose",
    { ...responded, chosenSec: 0, own: { sec: 305, at: LATE }, kept: { sec: 900, at: LATE }, resumeSec: 900 },
    0,
  ],
  ["the service's place when it was sent all others", { ...responded, resumeSec: 1500 }, 1500],
  [
    "the service's place when it has gone on since this player was left",
    { ...responded, own: { sec: 305.4, at: EARLY }, kept: { sec: 305, at: EARLY }, resumeSec: 1500 },
    1500,
  ],
  [
    "where the player was left, to the moment",
    { ...responded, own: { sec: 305.4, at: EARLY }, kept: { sec: 305, at: LATE }, resumeSec: 305 },
    305.4,
    "just now",
  ],
  [
    "a place that the service may not have, until its times are known",
    { ...unanswered, kept: { sec: 310, at: EARLY }, resumeSec: 250 },
    310,
    "uncertain",
  ],
  [
    "the later one of another device",
    { ...complete, own: { sec: 305, at: EARLY }, kept: { sec: 1500, at: LATE }, resumeSec: 1500 },
    1500,
  ],
  [
    "the player's when it is later",
    { ...complete, own: { sec: 305, at: LATE }, kept: { sec: 1500, at: EARLY }, resumeSec: 1500 },
    305,
    "just now",
  ],
  [
    "the credits, for who was there a moment ago",
    {
      ...complete,
      own: { sec: 6900.5, at: EARLY },
      kept: { sec: 6900, at: LATE, isEnd: true },
      resumeSec: 0,
    },
    6900.5,
    "just now",
  ],
  [
    "the beginning of what was watched to its end",
    { ...complete, kept: { sec: 6900, at: LATE, isEnd: true } },
    0,
  ],
  [
    "the device's while the service doesn't respond",
    { ...unanswered, kept: { sec: 900, at: LATE }, resumeSec: 300 },
    900,
    "uncertain",
  ],
  ["an earlier response's when there is no other", { ...unanswered, resumeSec: 300 }, 300, "uncertain"],
];

it.each(cases)("goes on at %s", (_, known, sec, how) => {
  expect(newestPlace(known)).toEqual({ sec, stored: how !== "just now", isCertain: how !== "uncertain" });
});
