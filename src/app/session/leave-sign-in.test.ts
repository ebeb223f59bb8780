import { beforeEach, expect, test, vi } from "vitest";
import type { Me } from "vyx-common/models/service";
import { dismissSignIn, leftSignIn, signInDismissable } from "./leave-sign-in";
import { clearPendingIntent, peekPendingIntent, savePendingIntent, savePendingPlay } from "./pending-intents";

vi.mock("../config/guest-mode", () => ({ guestModeEnabled: () => true }));

const film = { name: "Player", params: { titleId: "t1" } } as const;

beforeEach(clearPendingIntent);

test.each([
  { held: "a play", hold: () => savePendingPlay(film), canGoBack: true, leads: "back" },
  { held: "a play", hold: () => savePendingPlay(film), canGoBack: false, leads: "home" },
  { held: "another wish", hold: () => savePendingIntent("account"), canGoBack: true, leads: "home" },
  { held: "nothing", hold: () => {}, canGoBack: true, leads: "home" },
])("closing with $held leads $leads (back is possible: $canGoBack)", ({ hold, canGoBack, leads }) => {
  hold();
  const toHome = vi.fn();
  const goBack = vi.fn();
  dismissSignIn(toHome, canGoBack ? goBack : undefined);
  expect([toHome.mock.calls.length, goBack.mock.calls.length]).toEqual(leads === "home" ? [1, 0] : [0, 1]);
  expect(peekPendingIntent()).toBeNull();
});

test("a wish outlives sign-in only with an account", () => {
  savePendingPlay(film);
  leftSignIn(true);
  expect(peekPendingIntent()).not.toBeNull();
  leftSignIn(false);
  expect(peekPendingIntent()).toBeNull();
});

test("only a guest may close it", () => {
  const viewer = { signedIn: true } as Me;
  expect([signInDismissable(null), signInDismissable(viewer), signInDismissable(null, false)]).toEqual([
    true,
    false,
    false,
  ]);
});
