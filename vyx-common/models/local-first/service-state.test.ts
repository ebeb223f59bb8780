import { expect, it } from "vitest";
import type { OutboxItem } from "./outbox";
import { reapply } from "./service-state";
import type { SyncStateEntry } from "./sync-records";

const NOON = "2026-03-10T12:00:00Z";
const NOON_ELSEWHERE = "2026-03-10T16:00:00+04:00";
const LATER = "2026-03-10T12:30:00.000Z";

it.each([
  ["set", LATER, NOON, "resend", 3],
  ["set", NOON, LATER, "take-server", undefined],
  ["set", NOON, NOON_ELSEWHERE, "take-server", undefined],
  ["remove", LATER, NOON_ELSEWHERE, "resend", 3],
  ["set", NOON, undefined, "resend", 0],
  ["remove", NOON, undefined, "take-server", undefined],
])("settles a refused position: %s at %s against %s", (op, at, serverAt, action, baseVersion) => {
  const item = { kind: "progress", op, at } as OutboxItem;
  const server = serverAt ? ({ at: serverAt, version: 3 } as SyncStateEntry) : undefined;
  expect(reapply(item, server)).toMatchObject({ action, ...(baseVersion !== undefined && { baseVersion }) });
});

it.each([
  ["add", false, { action: "resend", baseVersion: 0 }],
  ["add", true, { action: "take-server" }],
  ["remove", true, { action: "resend", baseVersion: 3 }],
  ["remove", false, { action: "take-server" }],
])("settles a refused mark by the wish alone: %s while it is on: %s", (op, isOn, decision) => {
  const item = { kind: "like", op, at: NOON } as OutboxItem;
  const server = isOn ? ({ at: LATER, version: 3 } as SyncStateEntry) : undefined;
  expect(reapply(item, server)).toMatchObject(decision);
});
