import "vyx-common/brand/pandovira";
import { act } from "react";
import { expect, it, vi } from "vitest";
import type { Me } from "vyx-common/models/service";
import type { SessionState } from "vyx-common/models/session";
import { render } from "../../../toolkit-web/testing";
import { readySteps } from "../startup";
import { followSession, SessionProvider, useSessionState } from "./session-provider";

const { answers, world } = vi.hoisted(() => ({
  answers: [] as ((me: unknown) => void)[],
  world: { endSession: () => {} },
}));
vi.mock("../../api/client", () => ({
  isSignedOut: () => false,
  apiClient: { getMe: () => new Promise((resolve) => void answers.push(resolve)) },
  setSessionEndedHandler: (handler: () => void) => {
    world.endSession = handler;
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
