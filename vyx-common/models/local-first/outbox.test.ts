import { expect, it } from "vitest";
import { appendChange, type OutboxItem } from "./outbox";

const minute = (number: number) => `2026-03-10T18:${String(number).padStart(2, "0")}:00.000Z`;

/** "add a" and its like, made one minute after the other, each keyed by its place. */
const changes = (texts: readonly string[]): OutboxItem[] =>
  texts.map((text, index) => {
    const [op, itemId = "", state = "queued"] = text.split(" ");
    const kind = op === "set" ? "progress" : "myList";
    return { key: `${index}`, kind, op, itemId, state, baseVersion: 0, at: minute(index) } as OutboxItem;
  });

it.each([
  ["joins nothing of another target", ["add a"], "add b", {}, ["0 add a 0", "1 add b 1"]],
  ["keeps the place and key of the same wish", ["add a", "add b"], "add a", {}, ["0 add a 2", "1 add b 1"]],
  ["lets opposites cancel out", ["add a", "add b"], "remove a", {}, ["1 add b 1"]],
  ["replaces a position", ["set a", "add b"], "set a", {}, ["1 add b 1", "2 set a 2"]],
  [
    "takes back by a change of its own what the service may have seen",
    ["add a"],
    "remove a",
    { sent: new Set(["0"]) },
    ["0 add a 0", "1 remove a 1"],
  ],
  [
    "joins the newest change of the target",
    ["add a", "remove a"],
    "add a",
    { sent: new Set(["0"]) },
    ["0 add a 0"],
  ],
  [
    "leaves a change alone while it is sent",
    ["set a"],
    "set a",
    { inFlight: new Set(["0"]) },
    ["0 set a 0", "1 set a 1"],
  ],
  ["leaves an accepted change alone", ["add a accepted"], "remove a", {}, ["0 add a 0", "1 remove a 1"]],
])("%s", (_, queue, change, keys, expected) => {
  const items = changes([...queue, change]);
  const appended = appendChange(items.slice(0, -1), items.at(-1) as OutboxItem, { cap: 200, ...keys });
  const text = ({ key, op, itemId, at }: OutboxItem) => `${key} ${op} ${itemId} ${new Date(at).getMinutes()}`;
  expect(appended.map(text)).toEqual(expected);
});

it("drops the oldest waiting positions beyond the cap, never a mark", () => {
  const items = changes(["set a accepted", "set b", "set c", "add d", "add e"]);
  const capped = (cap: number, inFlight = new Set<string>()) =>
    appendChange(items.slice(0, -1), items.at(-1) as OutboxItem, { cap, inFlight }).map(
      ({ itemId }) => itemId,
    );
  expect(capped(4)).toEqual(["a", "c", "d", "e"]);
  expect(capped(4, new Set(["1"]))).toEqual(["a", "b", "d", "e"]);
  expect(capped(1)).toEqual(["a", "d", "e"]);
});
