/*
 * Drives an account session through made-up requests and a fake clock, and checks who is shown as
 * signed in after each step. Each test builds its own session with `start`, which wires it to
 * requests that stay open until the test settles them, so answers can come late, fail or overtake
 * one another. Settling also lets pending promise callbacks run, so the state can be compared
 * straight afterwards. Waits pass only when a test advances the clock, so the session must be
 * started while fake timers are installed.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { ApiError, type Me, type Profile } from "../service";
import { createAccountSession } from "./account-session";

const profile = (id: string): Profile => ({
  id,
  name: id,
  kind: "adult",
  avatarColour: "tile-lapis",
  language: "en",
  hasPin: false,
});
/**
 * Null gives an account that is signed in with two profiles and none of them open, which is
 * different from `nobody`.
 */
const account = (active: string | null): Me => ({
  signedIn: true,
  profiles: [profile("p1"), profile("p2")],
  activeProfile: active === null ? null : profile(active),
});
const nobody: Me = { signedIn: false, profiles: [], activeProfile: null };
/**
 * The session takes this as no answer and asks again, whereas `refused` is an answer: nobody is
 * signed in.
 */
const down = new ApiError(503, "INTERNAL");
const refused = new ApiError(401, "AUTH_REQUIRED");

/** A call that the test answers when it likes. */
function calls<Answer>() {
  // Requests not yet settled, oldest first. Its length is how the tests tell whether a request is
  // under way.
  const waiting: { resolve: (answer: Answer) => void; reject: (error: unknown) => void }[] = [];
  const call = vi.fn(
    (..._: unknown[]) => new Promise<Answer>((resolve, reject) => void waiting.push({ resolve, reject })),
  );
  // Takes the request at position `at` out of the list, so 1 settles the second oldest before the
  // oldest. With nothing waiting it only lets callbacks run, which some tables below rely on for
  // their shorter rows.
  const settle = async (answer: Answer | Error, at = 0) => {
    const [taken] = waiting.splice(at, 1);
    if (answer instanceof Error) taken?.reject(answer);
    else taken?.resolve(answer);
    // Advancing by 0 ms flushes promise callbacks and timers that are already due, without
    // bringing a retry that is seconds away any closer.
    await vi.advanceTimersByTimeAsync(0);
  };
  return { call, settle, waiting };
}

function start({
  cached,
  stored,
  signIn,
  isSignedOut,
}: {
  /**
   * `cached` is there synchronously when the session is created; `stored` comes through a promise,
   * and is read only if nothing is known by then.
   */
  cached?: Me;
  stored?: Me;
  isSignedOut?: boolean;
  signIn?: () => Promise<Me | null>;
} = {}) {
  const getMe = calls<Me>();
  const choose = calls<Me>();
  const logout = calls<unknown>();
  const writeCachedMe = vi.fn(async () => {});
  const onAnswer = vi.fn();
  const model = createAccountSession({
    api: { getMe: getMe.call, setActiveProfile: choose.call, logout: logout.call },
    cache: { peekStartupCache: (() => cached) as never, readCachedMe: async () => stored, writeCachedMe },
    timers: {
      // `setTimeout` is looked up when a retry is scheduled, so it is the fake one that
      // `beforeEach` has installed.
      after(ms, run) {
        const timer = setTimeout(run, ms);
        return () => clearTimeout(timer);
      },
    },
    onAnswer,
    signIn,
    isSignedOut,
  });
  const stop = model.start();
  // Reads the state anew at each call, since every change replaces the record. `profile` is
  // undefined when no profile is open.
  const shown = () => {
    const { me, known, endedBy, activeProfile } = model.state();
    return { signedIn: me?.signedIn === true, known, endedBy, profile: activeProfile?.id };
  };
  // `session` is the record from just after the start. Its data goes stale, but its operations are
  // the same functions in every later record, so tests call them here and read data through
  // `shown` or `state`.
  return {
    session: model.state(),
    state: model.state,
    sessionEnded: model.sessionEnded,
    stop,
    shown,
    getMe,
    choose,
    logout,
    writeCachedMe,
    onAnswer,
  };
}

const guest = { signedIn: false, known: true, endedBy: null, profile: undefined };
const withProfile = (id: string) => ({ signedIn: true, known: true, endedBy: null, profile: id });
/**
 * Only an answer or a sign-out sets a reason. A guest who was never told anything by the service
 * has null there.
 */
const endedBy = (reason: string) => ({ ...guest, endedBy: reason });

/** A choice's request leaves once the one before has ended. */
const requestsLeave = () => vi.advanceTimersByTimeAsync(0);

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

describe("a start", () => {
  it("without an account or a service is a guest's, and asks again ever more slowly", async () => {
    const { shown, getMe, onAnswer } = start();
    expect(shown()).toEqual({ ...guest, known: false });
    await getMe.settle(down);
    expect(shown()).toEqual(guest);
    // The failure above has started the first wait. Each round checks that nothing leaves 1 ms
    // early, then fails the new request to begin the next wait; the second 30 shows that the wait
    // has stopped growing.
    for (const seconds of [2, 4, 8, 16, 30, 30]) {
      await vi.advanceTimersByTimeAsync(seconds * 1000 - 1);
      expect(getMe.waiting).toHaveLength(0);
      await vi.advanceTimersByTimeAsync(1);
      await getMe.settle(down);
    }
    // A failure says nothing about who the viewer is, so it must not count as an answer.
    expect(onAnswer).not.toHaveBeenCalled();
  });

  it("with an account keeps it until the service answers", async () => {
    const { shown, getMe, writeCachedMe, onAnswer } = start({ cached: account("p1") });
    await getMe.settle(down);
    expect(shown()).toEqual(withProfile("p1"));
    await vi.advanceTimersByTimeAsync(2000);
    await getMe.settle(refused);
    expect(shown()).toEqual(endedBy("server"));
    expect(writeCachedMe).toHaveBeenCalledWith(null);
    // Once, for two requests: the 503 was no answer, the 401 was.
    expect(onAnswer).toHaveBeenCalledOnce();
  });

  it("takes an account that storage gives late, unless the service has answered", async () => {
    const early = start({ stored: account("p1") });
    await vi.advanceTimersByTimeAsync(0);
    expect(early.shown()).toEqual(withProfile("p1"));
    const late = start({ stored: account("p1") });
    // Not awaited: the request is resolved at once, so its answer and the stored account both come
    // through in the flush below. The service's word has to stand.
    late.getMe.settle(nobody);
    await vi.advanceTimersByTimeAsync(0);
    expect(late.shown()).toEqual(endedBy("server"));
  });

  it.each([
    { left: "nothing", cached: undefined, stored: undefined },
    { left: "an account", cached: account("p1"), stored: undefined },
    { left: "an account that storage gives late", cached: undefined, stored: account("p1") },
  ])("without a session is a guest's at once, with $left from an earlier run", async ({ cached, stored }) => {
    const { shown, getMe, onAnswer } = start({ cached, stored, isSignedOut: true });
    expect(shown()).toEqual(guest);
    await getMe.settle(down);
    expect(shown()).toEqual(guest);
    expect(onAnswer).not.toHaveBeenCalled();
    // Being signed out on the device doesn't stop the asking. The first retry is due after 2
    // seconds, and an account it finds is taken.
    await vi.advanceTimersByTimeAsync(2000);
    await getMe.settle(account("p2"));
    expect(shown()).toEqual(withProfile("p2"));
  });

  it("that stops takes nothing more", async () => {
    const { shown, stop, getMe } = start();
    stop();
    // The request was already under way when the session stopped, so its answer arrives and has to
    // be dropped.
    await getMe.settle(account("p1"));
    expect(shown()).toEqual({ ...guest, known: false });
  });

  it.each([
    { finds: "an account", signIn: async () => account("p1"), shows: withProfile("p1") },
    { finds: "nobody", signIn: async () => null, shows: endedBy("server") },
    { finds: "a failure", signIn: () => Promise.reject(down), shows: endedBy("server") },
  ])("that signs in by itself and finds $finds asks nothing", async ({ signIn, shows }) => {
    // `signIn` outweighs `isSignedOut`: the state stays unknown until the sign-in has ended,
    // instead of showing a guest at once. A sign-in that fails counts like one that finds nobody.
    const { shown, getMe } = start({ signIn, isSignedOut: true });
    expect(shown()).toEqual({ ...guest, known: false });
    await vi.advanceTimersByTimeAsync(0);
    expect(shown()).toEqual(shows);
    expect(getMe.call).not.toHaveBeenCalled();
  });
});

describe("refresh", () => {
  it("takes the account, or who ended the session", async () => {
    const { session, shown, getMe } = start({ cached: account("p1") });
    await getMe.settle(account("p1"));
    void session.refresh();
    await getMe.settle(account("p2"));
    expect(shown()).toEqual(withProfile("p2"));
    // The reason is only recorded if this request finds nobody signed in. The refresh before it
    // found an account and left `endedBy` null.
    void session.refresh({ endedBy: "viewer" });
    await getMe.settle(nobody);
    expect(shown()).toEqual(endedBy("viewer"));
  });

  it("asks again at once when the service fails, and goes on asking", async () => {
    const { session, shown, getMe } = start();
    await getMe.settle(nobody);
    void session.refresh();
    // This fails the refresh itself, which starts a repeated request without a wait. The next line
    // fails that one, and only then does the 2 second wait begin.
    await getMe.settle(down);
    await getMe.settle(down);
    await vi.advanceTimersByTimeAsync(2000);
    expect(getMe.waiting).toHaveLength(1);
    await getMe.settle(account("p1"));
    expect(shown()).toEqual(withProfile("p1"));
  });

  it("by a timer leaves a failing service to the one that is repeated", async () => {
    const { session, shown, getMe } = start({ cached: account("p1") });
    await getMe.settle(account("p1"));
    void session.refresh({ polled: true });
    await getMe.settle(down);
    await getMe.settle(down);
    // The repeated request has failed once and waits for its retry, so a polled refresh returns
    // without a request. Once an answer has reset the count of failures, the last polled refresh
    // below asks again.
    void session.refresh({ polled: true });
    expect(getMe.waiting).toHaveLength(0);
    await vi.advanceTimersByTimeAsync(2000);
    await getMe.settle(account("p2"));
    expect(shown()).toEqual(withProfile("p2"));
    void session.refresh({ polled: true });
    expect(getMe.waiting).toHaveLength(1);
  });

  it("that succeeds ends an outage, and the next one begins with short waits again", async () => {
    const { session, getMe } = start({ cached: account("p1") });
    await getMe.settle(down);
    await vi.advanceTimersByTimeAsync(2000);
    await getMe.settle(down);
    // Two failures have passed, so the pending wait is 4 seconds. An answer to this refresh
    // cancels it and sets the count back to 0; otherwise the polled refresh below would ask
    // nothing.
    void session.refresh();
    await getMe.settle(account("p1"));
    void session.refresh({ polled: true });
    await getMe.settle(down);
    await getMe.settle(down);
    await vi.advanceTimersByTimeAsync(2000);
    expect(getMe.waiting).toHaveLength(1);
  });

  it("that fails takes over the asking, and an older answer no longer counts", async () => {
    const { session, shown, getMe } = start({ cached: account("p1") });
    void session.refresh();
    // Position 1 is the refresh; the start's request is still open at 0. The failure makes a third
    // request the repeated one, so the start's `nobody` is ignored on the next line and the third
    // request's account is taken.
    await getMe.settle(down, 1);
    await getMe.settle(nobody);
    expect(shown()).toEqual(withProfile("p1"));
    await getMe.settle(account("p2"));
    expect(shown()).toEqual(withProfile("p2"));
  });

  it("isn't undone by an older answer", async () => {
    const { session, shown, getMe } = start();
    void session.refresh();
    await getMe.settle(account("p1"), 1);
    // The start's request has number 1 and the refresh number 2. Once 2 has settled the account,
    // an answer to 1 is too old to count.
    await getMe.settle(nobody);
    expect(shown()).toEqual(withProfile("p1"));
  });
});

describe("a response that names neither profiles nor a viewer", () => {
  const nameless: Me = { signedIn: true, profiles: [], activeProfile: null };

  // The gaps are filled from the account already held. Without one, the viewer is signed in with
  // no profiles at all.
  it.each([
    { who: "leaves a known account as it is", cached: account("p1"), profiles: 2, profile: "p1" },
    {
      who: "is that of an account without a profile yet",
      cached: undefined,
      profiles: 0,
      profile: undefined,
    },
  ])("$who", async ({ cached, profiles, profile }) => {
    const { state, shown, getMe } = start({ cached });
    await getMe.settle(nameless);
    expect(shown()).toEqual({ signedIn: true, known: true, endedBy: null, profile });
    expect(state().profiles).toHaveLength(profiles);
  });

  it("opens the profile that was chosen", async () => {
    const { session, shown, choose } = start({ cached: account("p1") });
    void session.selectProfile("p2");
    await requestsLeave();
    // The response doesn't say which profile is open, so the session fills in the one asked for,
    // found by its id among the known profiles.
    await choose.settle(nameless);
    expect(shown()).toEqual(withProfile("p2"));
  });
});

describe("a profile choice", () => {
  it("supersedes the questions that left before it ended", async () => {
    const { session, shown, getMe, choose } = start({ cached: account("p1") });
    void session.selectProfile("p2", "1234");
    await requestsLeave();
    expect(choose.call).toHaveBeenCalledWith("p2", "1234");
    void session.refresh();
    await choose.settle(account("p2"));
    // Requests 1 (start) and 3 (refresh) are both open when choice 2 ends. The choice settles
    // everything numbered up to 3, so neither the account nor the failure changes anything, and no
    // retry is scheduled.
    await getMe.settle(account("p1"));
    await getMe.settle(down);
    expect(shown()).toEqual(withProfile("p2"));
    await vi.advanceTimersByTimeAsync(60_000);
    expect(getMe.waiting).toHaveLength(0);
  });

  it("that fails leaves the account, and tells the caller", async () => {
    const { session, shown, getMe, choose } = start({ cached: account("p1") });
    const failure = session.selectProfile("p2").catch((error) => error);
    await requestsLeave();
    await choose.settle(new ApiError(403, "PIN_REQUIRED"));
    expect(await failure).toMatchObject({ code: "PIN_REQUIRED" });
    expect(shown()).toEqual(withProfile("p1"));
    // The one call is the start's. A clear refusal means that the choice wasn't taken, so the
    // account needn't be fetched again.
    expect(getMe.call).toHaveBeenCalledOnce();
  });

  // After these failures the service may or may not have switched profiles. `who` is the profile
  // it reports when asked, and the old one stays shown until then.
  it.each([
    { failure: down, who: "p2" },
    { failure: new ApiError(0, "NETWORK"), who: "p1" },
    { failure: new SyntaxError("Unexpected end of JSON input"), who: "p2" },
  ])("that may have been taken is settled by the account: $failure", async ({ failure, who }) => {
    const { session, shown, getMe, choose } = start({ cached: account("p1") });
    await getMe.settle(account("p1"));
    const failed = session.selectProfile("p2").catch((error) => error);
    await requestsLeave();
    await choose.settle(failure);
    expect(await failed).toBe(failure);
    expect(shown()).toEqual(withProfile("p1"));
    await getMe.settle(account(who));
    expect(shown()).toEqual(withProfile(who));
  });

  it("ends the session when the service knows the viewer no more", async () => {
    const { session, shown, choose } = start({ cached: account("p1") });
    void session.selectProfile("p2");
    await requestsLeave();
    await choose.settle(nobody);
    expect(shown()).toEqual(endedBy("server"));
  });

  // Choosing p1 while p2 is under way has to end with p1. It may be skipped only where p1 is
  // certainly still open, which is after a refusal; a lost response leaves that uncertain, so p1
  // is sent again.
  it.each([
    { before: "took the other one", response: account("p2"), requests: ["p2", "p1"] },
    { before: "refused the other one", response: new ApiError(403, "PIN_INVALID"), requests: ["p2"] },
    { before: "may have taken the other one", response: down, requests: ["p2", "p1"] },
  ])("of the open profile is the last one too, once the service $before", async ({ response, requests }) => {
    const { session, shown, getMe, choose } = start({ cached: account("p1") });
    // p1 is open, nothing else is under way and no PIN is given, so this resolves without a
    // request and is missing from `requests`.
    await session.selectProfile("p1");
    session.selectProfile("p2").catch(() => {});
    await requestsLeave();
    const last = session.selectProfile("p1");
    await choose.settle(response);
    await getMe.settle(account("p1"));
    if (choose.waiting.length > 0) await choose.settle(account("p1"));
    await last;
    // In the third row this answers the refresh that followed the lost response. That is older
    // than the last choice and must not bring p2 back; in the other rows nothing is waiting here.
    await getMe.settle(account("p2"));
    expect(choose.call.mock.calls.map(([id]) => id)).toEqual(requests);
    expect(shown()).toEqual(withProfile("p1"));
  });

  it("is sent after the one before, also where that failed, so that the last one stays", async () => {
    const { session, shown, choose } = start({ cached: account(null) });
    session.selectProfile("p1", "0000").catch(() => {});
    void session.selectProfile("p1", "1234");
    void session.selectProfile("p2");
    await requestsLeave();
    await choose.settle(new ApiError(403, "PIN_INVALID"));
    // One request, not two: the refused choice has let the second one leave, and the third still
    // queues behind it.
    expect(choose.waiting).toHaveLength(1);
    await choose.settle(account("p1"));
    await choose.settle(account("p2"));
    expect(shown()).toEqual(withProfile("p2"));
  });
});

it("a session that the service ends is over at once, and the account asked for again", async () => {
  const { session, sessionEnded, shown, getMe } = start({ cached: account("p1") });
  await getMe.settle(account("p1"));
  sessionEnded();
  expect(shown()).toEqual(endedBy("server"));
  expect(getMe.waiting).toHaveLength(1);
  // Signing out replaces the reason with the viewer's. The second `sessionEnded` finds no account
  // held and changes nothing.
  void session.signOut();
  sessionEnded();
  expect(shown()).toEqual(endedBy("viewer"));
});

describe("a sign-out", () => {
  it.each([
    { reason: undefined, ended: "viewer" },
    { reason: "server", ended: "server" },
  ])("for $reason holds without an answer, and ends the questions", async ({ reason, ended }) => {
    const { session, shown, getMe, logout, writeCachedMe } = start({ cached: account("p1") });
    await getMe.settle(down);
    void session.signOut(reason);
    await logout.settle(down);
    expect(shown()).toEqual(endedBy(ended));
    expect(writeCachedMe).toHaveBeenLastCalledWith(null);
    // The failure above had scheduled a retry. Signing out cancels it, and a minute is longer than
    // the longest wait, so any retry left over would show.
    await vi.advanceTimersByTimeAsync(60_000);
    expect(getMe.waiting).toHaveLength(0);
  });

  it("of this device in the list of devices is the viewer's, though a refused renewal tells of it first", async () => {
    const { session, sessionEnded, shown, getMe } = start({ cached: account("p1") });
    await getMe.settle(account("p1"));
    void session.refresh({ endedBy: "viewer" });
    // The refresh that expects the viewer's sign-out is still open, so its reason is used here and
    // passed on to the new request. The refusal below answers the older request and is ignored;
    // `nobody` answers the newer one.
    sessionEnded();
    expect(shown()).toEqual(endedBy("viewer"));
    await getMe.settle(refused);
    await getMe.settle(nobody);
    expect(shown()).toEqual(endedBy("viewer"));

    void session.refresh();
    await getMe.settle(account("p1"));
    // An account has been confirmed since, so the viewer's earlier reason has expired and the
    // service is named again.
    sessionEnded();
    expect(shown()).toEqual(endedBy("server"));
  });

  it("without an account drops what the service says of one later", async () => {
    const { session, shown, getMe, logout } = start();
    await getMe.settle(nobody);
    void session.refresh();
    session.abandonSignIn();
    // This request left before the sign-in was abandoned. Taking its answer would sign in a viewer
    // who has already left.
    await getMe.settle(account("p1"));
    expect([shown(), logout.call.mock.calls.length]).toEqual([endedBy("viewer"), 1]);
  });

  it("is none for a sign-in that has led to an account", async () => {
    const { session, shown, getMe } = start();
    await getMe.settle(account("p1"));
    session.abandonSignIn();
    expect(shown()).toEqual(withProfile("p1"));
  });

  it("waits for no answer", async () => {
    const { session, shown } = start({ cached: account("p1") });
    // The logout request is never settled in this test, so the await would hang if signing out
    // waited for it.
    await session.signOut();
    expect(shown()).toEqual(endedBy("viewer"));
  });

  it("isn't undone by what was asked for before", async () => {
    const { session, shown, getMe, choose, logout } = start({ cached: account("p1") });
    void session.selectProfile("p2");
    await requestsLeave();
    void session.selectProfile("p1");
    void session.signOut();
    await logout.settle({});
    await choose.settle(account("p2"));
    // The choice under way is dropped when its response comes, and the queued one never leaves,
    // because both were made before the sign-out.
    expect(choose.call).toHaveBeenCalledOnce();
    await getMe.settle(account("p1"));
    expect(shown()).toEqual(endedBy("viewer"));
  });
});
