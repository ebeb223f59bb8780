import "vyx-common/brand/pandovira";
import { act } from "react";
import { expect, it, vi } from "vitest";
import type { Me } from "vyx-common/models/service";
import type { SessionState } from "vyx-common/models/session";
import { render } from "../../../toolkit-web/testing";
import { noteScreen } from "../freshness";
import { readySteps } from "../startup";
import { followSession, SessionProvider, useSessionState } from "./session-provider";

const { answers, world } = vi.hoisted(() => ({
  answers: [] as ((me: unknown) => void)[],
  world: { endSession: () => {}, missProfile: () => {} },
}));
vi.mock("../../api/client", () => ({
  isSignedOut: () => false,
  apiClient: { getMe: () => new Promise((resolve) => void answers.push(resolve)) },
  setSessionEndedHandler: (handler: () => void) => {
    world.endSession = handler;
  },
  setProfileMissingHandler: (handler: () => void) => {
    world.missProfile = handler;
  },
}));

const profile = { id: "p1", name: "Sara" };
const me = { signedIn: true, profiles: [profile], activeProfile: profile } as unknown as Me;

function Screen({ emit }: { emit: (session: SessionState) => void }) {
  emit(useSessionState());
  return null;
}

it("tells its followers of the viewer before a screen is drawn for them", async () => {
  const events: string[] = [];
  const note = (event: string) => (session: SessionState) =>
    void events.push(`${event} ${session.known} ${session.activeProfile?.id}`);
  const unfollow = followSession(note("told"));
  events.length = 0;
  await render(
    <SessionProvider>
      <Screen emit={note("drawn")} />
    </SessionProvider>,
  );
  expect(readySteps().has("me")).toBe(false);
  await act(async () => answers[0]?.(me));
  expect(readySteps().has("me")).toBe(true);
  expect(events).toEqual(["told false undefined", "drawn false undefined", "told true p1", "drawn true p1"]);
  await act(async () => world.endSession());
  expect(events.slice(4)).toEqual(["told true undefined", "drawn true undefined"]);
  unfollow();
});

it("offers an unknown session outside the provider", async () => {
  const emit = vi.fn();
  await render(<Screen emit={emit} />);
  expect(emit).toHaveBeenCalledWith(expect.objectContaining({ known: false, me: null, endedBy: null }));
});

it("reads the account again when its profiles may have changed elsewhere", async () => {
  answers.length = 0;
  let session: SessionState | undefined;
  const { unmount } = await render(
    <SessionProvider>
      <Screen
        emit={(state) => {
          session = state;
        }}
      />
    </SessionProvider>,
  );
  const answer = (response: unknown) => act(async () => answers.at(-1)?.(response));
  await answer(me);
  noteScreen("Title");
  expect(answers).toHaveLength(1);
  noteScreen("Profiles");
  expect(answers).toHaveLength(2);

  world.missProfile();
  await answer({ ...me, activeProfile: null });
  expect([answers.length, session?.activeProfile]).toEqual([3, null]);
  // From now on it is known.
  world.missProfile();
  expect(answers).toHaveLength(3);
  await unmount();
});
