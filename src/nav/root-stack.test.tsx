import "vyx-common/brand/pandovira";
import { createNavigationContainerRef, NavigationContainer, useRoute } from "@react-navigation/native";
import { act, useSyncExternalStore } from "react";
import { Text } from "react-native";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createListeners } from "vyx-common/models/ports";
import type { Me, Profile } from "vyx-common/models/service";
import type { PendingAccount, SessionState } from "vyx-common/models/session";
import { byTestID, render } from "../../toolkit-web/testing";
import { homeReset } from "../app/session/guest-place";
import { savePendingPlay } from "../app/session/pending-intents";
import { isSecondPress } from "../app/session/second-press";
import { ThemeProvider } from "../ui/theme/theme";
import { linking } from "./linking";
import { RootStack } from "./root-stack";

const profile = { id: "p1", name: "Layla", kind: "adult" } as Profile;
const me = { signedIn: true, profiles: [profile] } as unknown as Me;
const nobody = { known: true, me: null, activeProfile: null, profiles: [], endedBy: "server" } as const;
const viewer = {
  known: true,
  me: { ...me, activeProfile: profile } as Me,
  activeProfile: profile,
  profiles: [profile],
  endedBy: null,
};

const choosing = { ...viewer, me, activeProfile: null };
const homePlace = { index: 0, routes: [{ name: "Tabs" }] } as never;

interface World {
  session: Pick<SessionState, "known" | "me" | "activeProfile" | "profiles" | "endedBy">;
  guestMode: boolean;
  guestWatches: boolean;
  pending: PendingAccount | null;
  /** The screen that can't be drawn. */
  broken?: string;
}

const { current, changes, recordError } = vi.hoisted(() => ({
  recordError: vi.fn(),
  current: { world: {} as World },
  changes: { add: (_listener: () => void) => () => {}, emit: () => {} },
}));

const useWorld = () => useSyncExternalStore(changes.add, () => current.world);

vi.mock("../adapters", async (load) => ({
  ...(await load<object>()),
  telemetry: () => ({ recordError }),
}));
vi.mock("../app/session/session-provider", () => ({
  useSessionState: () => useWorld().session,
  useSession: () => useWorld().session.me,
  useActiveProfile: () => useWorld().session.activeProfile,
}));
vi.mock("../app/config/guest-mode", () => ({ useGuestMode: () => useWorld().guestMode }));
vi.mock("../app/config/config-provider", () => ({ useToggles: () => ({ downloads: false }) }));
vi.mock("../app/locale-provider", () => ({ useI18n: () => ({ locale: "en", t: (key: string) => key }) }));
vi.mock("../app/launch/brand-cover", () => ({ brandCover: { drawn() {} } }));
vi.mock("../ui/status/offline-banner", () => ({ OfflineBanner: () => null }));
vi.mock("vyx-common/react", async (load) => ({
  ...(await load<object>()),
  useAuthFlow: () => ({ pending: useWorld().pending, setPending }),
  useConfig: () => ({ switches: { "watch.guest": useWorld().guestWatches } }),
  useConfigLoaded: () => true,
  useConfigAnswered: () => true,
}));
vi.mock("../features/screens", () => ({ screenOf: () => Screen }));

function Screen() {
  const { name, params } = useRoute();
  if (useWorld().broken === name) throw new TypeError("nothing to draw");
  return <Text testID={name}>{JSON.stringify(params ?? {})}</Text>;
}

const container = createNavigationContainerRef();

async function change(next: Partial<World>) {
  await act(async () => {
    current.world = { ...current.world, ...next };
    changes.emit();
  });
}

const setPending = (pending: World["pending"]) => {
  current.world = { ...current.world, pending };
  changes.emit();
};

const navigate = (name: string, params?: object) =>
  act(async () => container.dispatch({ type: "NAVIGATE", payload: { name, params } }));

/** Resets the stack to Home, as the last step of sign-in does. */
const endStep = () =>
  act(async () => container.resetRoot(homeReset() as Parameters<typeof container.resetRoot>[0]));

/** The names along the stack, the focused tab in the place of its navigator. */
const place = () =>
  container.getRootState()?.routes.map(({ name, state }) => state?.routes[state.index ?? 0]?.name ?? name);

let unmount = async () => {};

async function start(path: string, world: Partial<World> = {}) {
  history.replaceState(null, "", path);
  current.world = { session: nobody, guestMode: true, guestWatches: false, pending: null, ...world };
  const app = (
    <ThemeProvider>
      <NavigationContainer ref={container} linking={linking}>
        <RootStack />
      </NavigationContainer>
    </ThemeProvider>
  );
  ({ unmount } = await render(app, "phone"));
}

beforeEach(() => void Object.assign(changes, createListeners()));
afterEach(() => unmount());

test("nothing is drawn until it is known who is there; then the link opens", async () => {
  await start("/title/t1", { session: { ...nobody, known: false } });
  expect(document.querySelector('[data-testid="session-pending"]')).not.toBeNull();
  await change({ session: viewer });
  expect(place()).toEqual(["Title"]);
});

test("a link to a play that needs an account leads to sign-in, and plays once there is one", async () => {
  await start("/play/t1?startSec=90", { session: { ...nobody, known: false } });
  await change({ session: nobody });
  expect(place()).toEqual(["SignIn"]);
  await change({ session: viewer });
  expect(place()).toEqual(["Home", "Player"]);
  expect(container.getCurrentRoute()).toMatchObject({ params: { titleId: "t1", startSec: 90 } });
});

test("a play waits behind the choice of a profile, also when its link comes in the middle of it", async () => {
  await start("/play/t1", { session: choosing });
  expect(place()).toEqual(["Profiles"]);
  await navigate("ProfilePin", { profileId: "p1" });
  await navigate("Player", { titleId: "t2" });
  expect(place()).toEqual(["Profiles", "ProfilePin"]);
  await change({ session: viewer });
  await endStep();
  expect(place()).toEqual(["Home", "Player"]);
  expect(container.getCurrentRoute()).toMatchObject({ params: { titleId: "t2" } });
});

test("a guest who has to choose a profile comes back to where they were", async () => {
  await start("/");
  await navigate("Tabs", { screen: "Live" });
  await navigate("Search");
  await navigate("Title", { titleId: "t1" });
  await navigate("SignIn");
  await change({ session: choosing });
  expect(place()).toEqual(["Search", "Title", "Profiles"]);
  await change({ session: viewer });
  await endStep();
  expect(place()).toEqual(["Search", "Title"]);
});

test("whoever is chosen because the last viewer's profile is gone begins on their own home", async () => {
  await start("/", { session: viewer });
  await navigate("Tabs", { screen: "Live" });
  await navigate("Title", { titleId: "t1" });
  await navigate("Player", { titleId: "t1" });
  const other = { ...profile, id: "p2" };
  const choosing = { ...viewer, me: { ...me, profiles: [other] }, activeProfile: null };
  await change({ session: choosing });
  expect(place()).toEqual(["Profiles"]);
  await change({ session: { ...choosing, activeProfile: other } });
  await endStep();
  expect(place()).toEqual(["Home"]);
});

test("a play that waited for an account opens after the last step, and only once", async () => {
  await start("/");
  await navigate("Title", { titleId: "t1" });
  savePendingPlay({ name: "Player", params: { titleId: "t1" } });
  await navigate("SignIn");
  await change({ session: choosing });
  await change({ session: viewer });
  expect(place()).toEqual(["Home", "Title", "Profiles"]);
  await endStep();
  expect(place()).toEqual(["Home", "Title", "Player"]);
  await act(async () => back());
  expect(place()).toEqual(["Home", "Title"]);
  await act(async () => back());
  expect(place()).toEqual(["Home"]);
});

const back = () => container.goBack();

test.each([
  { left: "sign-in with Back", session: nobody, leave: back },
  { left: "the choice of a profile with Back", session: choosing, leave: back },
  { left: "the first profile with Back", session: { ...choosing, profiles: [] }, leave: back },
  { left: "it for another place", session: choosing, leave: () => container.resetRoot(homePlace) },
])("a play is given up by who leaves $left", async ({ session, leave }) => {
  await start("/");
  await navigate("Title", { titleId: "t1" });
  savePendingPlay({ name: "Player", params: { titleId: "t1" } });
  await navigate("SignIn");
  await change({ session: { ...session, me: session.me && { ...me, profiles: session.profiles } } as never });
  expect(place()).toHaveLength(3);
  await act(async () => leave());
  await change({ session: viewer });
  expect(place()).not.toContain("Player");
  await endStep();
  expect(place()).toEqual(["Home"]);
});

test.each([
  { change: "on", guestMode: true, at: ["Home"] },
  { change: "off", guestMode: false, at: ["SignIn"] },
])(
  "guest mode that turns $change waits until nobody is in the middle of signing in",
  async ({ guestMode, at }) => {
    await start("/", { guestMode: !guestMode });
    await navigate("SignIn");
    await navigate("Verify", { challengeId: "c1" });
    await navigate("CreateAccount", { challengeId: "c1" });
    await change({ guestMode });
    expect(place()).toEqual([...(guestMode ? [] : ["Home"]), "SignIn", "Verify", "CreateAccount"]);
    await act(async () => back());
    expect(place()?.at(-1)).toBe("Verify");
    await act(async () => back());
    expect(place()).toEqual(at);
  },
);

test("a new account that waits for its first profile is forgotten with its session", async () => {
  await start("/", { session: viewer, pending: { firstName: "Mona" } });
  await change({ session: nobody });
  expect(current.world.pending).toBeNull();
});

test.each([
  { ended: "by the service", world: { session: nobody }, at: ["Search", "Title"] },
  { ended: "by the viewer", world: { session: { ...nobody, endedBy: "viewer" as const } }, at: ["Home"] },
  { ended: "without guest mode", world: { session: nobody, guestMode: false }, at: ["SignIn"] },
])("a session ended $ended leads to $at", async ({ world, at }) => {
  await start("/", { session: viewer });
  await navigate("Tabs", { screen: "Live" });
  await navigate("Search");
  await navigate("Title", { titleId: "t1" });
  await navigate("MyStuff");
  const before = container.getRootState()?.key;
  await change(world);
  expect(place()).toEqual(at);
  expect(container.getRootState()?.key).not.toBe(before);
});

test("a second press on what signs the viewer out counts for nothing on the home that follows", async () => {
  await start("/", { session: viewer });
  const clock = vi.spyOn(performance, "now").mockReturnValue(performance.now() + 60_000);
  expect(isSecondPress()).toBe(false);
  await change({ session: { ...nobody, endedBy: "viewer" } });
  expect(isSecondPress()).toBe(true);
  clock.mockRestore();
});

test.each([
  { who: "a viewer", path: "/signin/profile", world: { session: viewer }, at: ["Home"] },
  {
    who: "who has to choose a profile",
    path: "/signin/profile",
    world: { session: choosing },
    at: ["Profiles"],
  },
  {
    who: "a new account",
    path: "/signin/profile",
    world: { session: viewer, pending: { firstName: "Mona" } },
    at: ["FirstProfile"],
  },
])("a link to the first profile leads $who to $at", async ({ path, world, at }) => {
  await start(path, world);
  expect(place()).toEqual(at);
});

test("screens begin anew with another viewer, where the last one was", async () => {
  await start("/", { session: viewer });
  await navigate("Tabs", { screen: "Live" });
  await navigate("Title", { titleId: "t1" });
  const seen = () => ["Live", "Title"].map((name) => document.querySelector(`[data-testid="${name}"]`));
  const before = seen();
  expect(before).not.toContain(null);
  await change({ session: { ...viewer } });
  expect(seen()).toEqual(before);
  const other = { ...profile, id: "p2" };
  const account = { ...me, profiles: [profile, other], activeProfile: other };
  await change({ session: { ...viewer, me: account, activeProfile: other, profiles: account.profiles } });
  const after = seen();
  expect(place()).toEqual(["Live", "Title"]);
  expect(after).not.toContain(null);
  expect(after.some((element, index) => element === before[index])).toBe(false);
});

test("a screen that breaks takes nothing else with it, and can be tried again", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  await start("/", { session: viewer, broken: "Live" });
  await navigate("Tabs", { screen: "Live" });
  expect(byTestID("screen-error")).not.toBeNull();
  expect(byTestID("tab-home")).not.toBeNull();
  expect(recordError.mock.lastCall).toMatchObject(["screen.broken", { "screen.name": "Live" }]);

  await change({ broken: undefined });
  await act(async () =>
    byTestID("screen-error")?.querySelector<HTMLElement>("[role=button], button")?.click(),
  );
  expect(byTestID("Live")).not.toBeNull();
});
