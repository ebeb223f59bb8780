import { act, Fragment, StrictMode } from "react";
import { beforeEach, expect, it, vi } from "vitest";
import { render } from "../../../toolkit-web/testing";
import { createMemoryStorage } from "../../models/memory-ports";
import type { ApiClient, Me, Profile } from "../../models/service";
import { ApiProvider } from "../../react/api-provider";
import { createMemoryPorts } from "../../react/memory-ports";
import { PortsProvider } from "../../react/ports-provider";
import { type LibrarySession, SessionProvider, useSession } from "../../react/session-provider";
import { SignInHostProvider } from "./sign-in-host-provider";
import { useOnAuthRequired, usePendingIntent, usePendingReturnTo, useRequireSignIn } from "./sign-in-intents";

const profile = { id: "p1", name: "Mona", kind: "adult" } as Profile;
const ACCOUNT: Me = { signedIn: true, profiles: [profile], activeProfile: profile };
const NOBODY: Me = { signedIn: false, profiles: [], activeProfile: null };

let service: Me;
const client = {
  getMe: async () => service,
  logout: async () => {
    service = NOBODY;
  },
} as unknown as ApiClient;

const openSignIn = vi.fn();
const host = { currentPath: () => "/title/t1", openSignIn };
const liked = vi.fn();

let session: LibrarySession;
let like: (targetId?: string) => Promise<boolean>;
let authRequired: ReturnType<typeof useOnAuthRequired>;
let returnTo: () => Promise<string>;

function Screen() {
  session = useSession();
  like = useRequireSignIn("like", liked);
  usePendingIntent("like", liked);
  authRequired = useOnAuthRequired();
  returnTo = usePendingReturnTo();
  return null;
}

async function start(me: Me) {
  service = me;
  const ports = createMemoryPorts();
  await render(
    <PortsProvider ports={ports}>
      <ApiProvider client={client}>
        <SessionProvider>
          <SignInHostProvider host={host}>
            <Screen />
          </SignInHostProvider>
        </SessionProvider>
      </ApiProvider>
    </PortsProvider>,
  );
  return ports;
}

beforeEach(() => vi.clearAllMocks());

it("opens sign-in, and does afterwards what the viewer wanted", async () => {
  await start(NOBODY);
  expect(session).toMatchObject({ known: true, signedIn: false, guest: true });
  expect(await like("t1")).toBe(false);
  expect(openSignIn).toHaveBeenCalledWith({ returnTo: "/title/t1" });
  expect(liked).not.toHaveBeenCalled();
  expect(await returnTo()).toBe("/title/t1");

  service = ACCOUNT;
  await act(() => session.refresh());
  expect(session).toMatchObject({ signedIn: true, guest: false, activeProfile: profile });
  expect(liked.mock.calls).toEqual([["t1"]]);
  expect(await like("t2")).toBe(true);
  expect(liked).toHaveBeenLastCalledWith("t2");
});

it("signs out when the service no longer knows the account, and keeps no intent", async () => {
  const { storage } = await start(ACCOUNT);
  await storage.set("pending-intent", '{"feature":"account"}');
  await act(() => authRequired({ feature: "like" }));
  expect(session).toMatchObject({ signedIn: false, known: true });
  expect(await storage.get("pending-intent")).toBeNull();
  expect(openSignIn).not.toHaveBeenCalled();

  await act(() => authRequired({ feature: "like", targetId: "t3" }));
  expect(openSignIn).toHaveBeenCalledWith({ returnTo: "/title/t1", replace: true });
  expect(JSON.parse((await storage.get("pending-intent")) ?? "")).toMatchObject({
    feature: "like",
    targetId: "t3",
  });
});

function Waiting({ titleId, name }: { titleId: string; name?: string }) {
  usePendingIntent("like", () => liked(titleId, name), titleId, { onArrival: true });
  return null;
}

it.each([
  { meanwhile: "React mounts the screen twice", Mode: StrictMode, next: "t1", likes: [["t1", "Loaded"]] },
  { meanwhile: "the screen loads its title", next: "t1", likes: [["t1", "Loaded"]] },
  { meanwhile: "the screen turns to another title", next: "t2", likes: [["t1", undefined]] },
  { meanwhile: "the screen closes", next: null, likes: [] },
])("does what it has taken when $meanwhile", async ({ Mode = Fragment, next, likes }) => {
  service = ACCOUNT;
  const storage = createMemoryStorage({ "pending-intent": '{"feature":"like","targetId":"t1"}' });
  let removed = () => {};
  const remove = () =>
    new Promise<void>((resolve) => {
      removed = resolve;
    });
  const ports = createMemoryPorts({ storage: { ...storage, remove } });
  const tree = (titleId: string | null, name?: string) => (
    <Mode>
      <PortsProvider ports={ports}>
        <ApiProvider client={client}>
          <SessionProvider>{titleId && <Waiting titleId={titleId} name={name} />}</SessionProvider>
        </ApiProvider>
      </PortsProvider>
    </Mode>
  );
  const { rerender } = await render(tree(null));
  await rerender(tree("t1"));
  await rerender(tree(next, "Loaded"));
  expect(liked).not.toHaveBeenCalled();
  await act(async () => removed());
  expect(liked.mock.calls).toEqual(likes);
});
