import "vyx-common/brand/pandovira";
import { act, type EffectCallback, useEffect } from "react";
import { beforeEach, describe, expect, it, vi } from "vitest";
import type { NavTarget } from "vyx-common/models/navigation";
import type { Me, Profile } from "vyx-common/models/service";
import type { SessionState } from "vyx-common/models/session";
import { render } from "../../../toolkit-web/testing";
import { endSignIn } from "./guest-place";
import {
  clearPendingIntent,
  consumePendingIntent,
  consumePendingPlay,
  consumeSignInEndsOnHome,
  peekPendingIntent,
  pendingIntentPort,
  savePendingIntent,
  savePendingPlay,
  saveSignInEndsOnHome,
} from "./pending-intents";
import { openTarget, usePlay, usePlayerRoute } from "./play-gate";
import { pressAvatar, useOnAuthRequired, useOpenSignInFromNav, usePendingAuthIntent } from "./sign-in-gates";

const { world } = vi.hoisted(() => ({
  world: {
    session: {} as Partial<SessionState>,
    switches: {} as Record<string, boolean>,
    configLoaded: true,
    onTop: true,
    configAnswered: true,
    navigation: {
      navigate: vi.fn(),
      replace: vi.fn() as ReturnType<typeof vi.fn> | undefined,
      getState: () => ({ routes: [{ name: "Player" }] }),
    },
  },
}));
vi.mock("@react-navigation/native", () => ({
  useNavigation: () => world.navigation,
  useFocusEffect(effect: EffectCallback) {
    useEffect(() => (world.onTop ? effect() : undefined));
  },
}));
vi.mock("vyx-common/react", async (load) => ({
  ...(await load<object>()),
  useConfig: () => ({ switches: world.switches }),
  useConfigLoaded: () => world.configLoaded,
  useConfigAnswered: () => world.configAnswered,
  useAuthFlow: () => ({ pending: null }),
}));
vi.mock("../config/guest-mode", () => ({ useGuestMode: () => true }));
vi.mock("./session-provider", () => ({
  useSessionState: () => world.session,
  useSession: () => world.session.me,
}));

const profile = { id: "p1", kind: "adult" } as Profile;
const signOut = vi.fn(async () => {});
const guest = { known: true, me: null, activeProfile: null, profiles: [], signOut };
const account = { signedIn: true, profiles: [profile] } as unknown as Me;
const choosing = { ...guest, me: account, profiles: [profile] };
const ready = { ...choosing, me: { ...account, activeProfile: profile }, activeProfile: profile };

const film: NavTarget = { name: "Player", params: { titleId: "t1" } };
const page: NavTarget = { name: "Title", params: { titleId: "t1" } };

beforeEach(() => {
  clearPendingIntent();
  world.session = guest;
  world.switches = {};
  world.configLoaded = true;
  world.onTop = true;
  world.configAnswered = true;
  world.navigation = { ...world.navigation, navigate: vi.fn(), replace: vi.fn() };
});

interface ScreenProps<Result> {
  useHook: () => Result;
  emit: (result: Result) => void;
}

function Screen<Result>({ useHook, emit }: ScreenProps<Result>) {
  emit(useHook());
  return null;
}

/** Runs a hook in a screen; `again` draws the screen once more, for another viewer when one is given. */
async function inScreen<Result>(useHook: () => Result) {
  const results: Result[] = [];
  const draw = () => <Screen useHook={useHook} emit={(result) => void results.push(result)} />;
  const { rerender } = await render(draw());
  return {
    result: () => results.at(-1) as Result,
    again: (session = world.session) => {
      world.session = session;
      return rerender(draw());
    },
  };
}

describe("usePlay", () => {
  it.each([
    { who: "a guest", session: guest, target: film, opens: "SignIn" },
    { who: "a guest", session: guest, target: page, opens: "Title" },
    {
      who: "a guest where guests may watch",
      session: guest,
      on: "watch.guest",
      target: film,
      opens: "Player",
    },
    {
      who: "a guest while sign-in is paused",
      session: guest,
      on: "signin.paused",
      target: film,
      opens: "Player",
    },
    { who: "a viewer without a profile", session: choosing, target: film, opens: "Player" },
  ])("opens $opens for $who who asks for a $target.name", async ({ session, on, target, opens }) => {
    world.session = session;
    if (on) world.switches = { [on]: true };
    const open = (await inScreen(usePlay)).result();
    open(target);
    expect(world.navigation.navigate.mock.calls.map(([name]) => name)).toEqual([opens]);
    expect(peekPendingIntent()).toEqual(opens === "SignIn" ? { feature: "play", target } : null);
  });

  it("leaves a guest's play to the player's route until the switches are known", async () => {
    world.configLoaded = false;
    (await inScreen(usePlay)).result()(film);
    expect(world.navigation.navigate).toHaveBeenCalledExactlyOnceWith("Player", film.params);
    expect(peekPendingIntent()).toBeNull();
  });

  it("takes no second press on a profile for one on the home that follows, whatever the time of day", async () => {
    const open = (await inScreen(usePlay)).result();
    vi.useFakeTimers();
    endSignIn({ isFocused: () => true, reset: vi.fn() });
    vi.setSystemTime(0);
    vi.advanceTimersByTime(400);
    open(page);
    expect(world.navigation.navigate).not.toHaveBeenCalled();
    vi.advanceTimersByTime(600);
    open(page);
    expect(world.navigation.navigate).toHaveBeenCalledOnce();
    vi.useRealTimers();
  });
});

it.each([
  { offers: "a place", startSec: 423, opens: { titleId: "t1" } },
  { offers: "a restart", startSec: 0, opens: { titleId: "t1", startSec: 0 } },
])("opens $offers at $opens", ({ startSec, opens }) => {
  const navigate = vi.fn();
  openTarget(
    { name: "Player", params: { titleId: "t1", startSec } },
    null,
    { "watch.guest": true },
    navigate,
  );
  expect(navigate).toHaveBeenCalledExactlyOnceWith("Player", opens);
});

describe("a player's route that a link opened", () => {
  it("makes room for sign-in and holds the play, once the switches are known", async () => {
    world.configLoaded = false;
    const route = await inScreen(() => usePlayerRoute(film));
    expect(route.result()).toBe(false);
    expect(world.navigation.replace).not.toHaveBeenCalled();
    world.configLoaded = true;
    await route.again();
    expect(world.navigation.replace).toHaveBeenCalledExactlyOnceWith("SignIn");
    expect(consumePendingPlay()).toEqual(film);
  });

  it("makes room for sign-in when only an earlier configuration let guests watch", async () => {
    world.configAnswered = false;
    world.switches = { "watch.guest": true };
    const route = await inScreen(() => usePlayerRoute(film));
    expect(route.result()).toBe(true);
    world.configAnswered = true;
    world.switches = {};
    await route.again();
    expect(route.result()).toBe(false);
    expect(world.navigation.replace).toHaveBeenCalledExactlyOnceWith("SignIn");
  });

  it("plays for whoever may watch, and goes on when that changes", async () => {
    world.switches = { "watch.guest": true };
    const route = await inScreen(() => usePlayerRoute(film));
    expect(route.result()).toBe(true);
    world.switches = {};
    await route.again();
    expect(route.result()).toBe(true);
    expect(world.navigation.replace).not.toHaveBeenCalled();
  });
});

describe("pending intents", () => {
  it("hold one thing at a time, for whom it belongs to", async () => {
    savePendingPlay(film);
    expect(consumePendingIntent("account")).toBe(false);
    expect(await pendingIntentPort.peek()).toEqual({ feature: "play" });
    savePendingIntent("like", "t1");
    expect(consumePendingPlay()).toBeNull();
    expect(consumePendingIntent("like", "t2")).toBe(false);
    expect(consumePendingIntent("like")).toBe(true);
    expect(peekPendingIntent()).toBeNull();
  });

  it("forget that sign-in ends on Home when something else is wanted", () => {
    saveSignInEndsOnHome();
    expect([consumeSignInEndsOnHome(), consumeSignInEndsOnHome()]).toEqual([true, false]);
    saveSignInEndsOnHome();
    savePendingIntent("account");
    expect(consumeSignInEndsOnHome()).toBe(false);
  });
});

describe("usePendingAuthIntent", () => {
  it("runs what was wanted each time the account turns ready, and not before", async () => {
    const run = vi.fn();
    world.session = ready;
    savePendingIntent("account");
    const screen = await inScreen(() => usePendingAuthIntent("account", run));
    expect(run).not.toHaveBeenCalled();
    world.onTop = false;
    await screen.again(guest);
    await screen.again(ready);
    expect(run).not.toHaveBeenCalled();
    world.onTop = true;
    await screen.again();
    await screen.again(guest);
    await screen.again(ready);
    expect(run).toHaveBeenCalledOnce();
  });
});

describe("useOnAuthRequired", () => {
  it("signs a viewer out, and sends a guest to sign in", async () => {
    savePendingIntent("like");
    const screen = await inScreen(useOnAuthRequired);
    const react = screen.result();
    react();
    expect(world.navigation.replace).toHaveBeenCalledWith("SignIn");
    expect(peekPendingIntent()).toBeNull();
    world.navigation.replace = undefined;
    await screen.again();
    react();
    expect(world.navigation.navigate).toHaveBeenCalledWith("SignIn");
    await screen.again(ready);
    await act(async () => react());
    expect(signOut).toHaveBeenCalledExactlyOnceWith("server");
  });
});

describe("the way to the account", () => {
  it("leads a guest of the navigation to sign-in and then Home", async () => {
    expect((await inScreen(useOpenSignInFromNav)).result()()).toBe(true);
    expect([peekPendingIntent(), consumeSignInEndsOnHome()]).toEqual([null, true]);
    world.session = ready;
    expect((await inScreen(useOpenSignInFromNav)).result()()).toBe(false);
  });

  it.each([
    { session: guest, active: null, opens: "SignIn", calls: [["SignIn"]] },
    { session: ready, active: profile, opens: "Account", calls: [["Tabs", { screen: "Account" }]] },
    {
      session: ready,
      active: { ...profile, kind: "kids" as const },
      opens: "Profiles",
      calls: [["Profiles", undefined]],
    },
  ])("opens $opens from the avatar", ({ session, active, opens, calls }) => {
    const navigate = vi.fn();
    expect(pressAvatar(session.me, active, navigate)).toBe(opens);
    expect(navigate.mock.calls).toEqual(calls);
  });
});
