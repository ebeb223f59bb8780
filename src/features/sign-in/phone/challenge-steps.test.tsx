import { act, type ComponentType } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ApiError } from "vyx-common/models/service";
import { AuthFlowProvider, type AuthFlowState, useAuthFlow } from "vyx-common/react";
import { createAccount, resetPassword, signInWithPassword, verifyCode } from "../../../api/client";
import { byTestID, draw, tap } from "../../../testing/render";
import { requestOneTimeCode } from "../request-one-time-code";
import { CreateAccount, Password, ResetPassword, Verify } from "./steps";

const { world, refresh, abandonSignIn } = vi.hoisted(() => ({
  world: {
    navigation: { replace: vi.fn(), canGoBack: () => false, isFocused: vi.fn() },
    params: {} as object,
  },
  refresh: vi.fn(async () => true),
  abandonSignIn: vi.fn(),
}));
vi.mock("@react-navigation/native", async (load) => ({
  ...(await load<object>()),
  useNavigation: () => world.navigation,
  useRoute: () => ({ params: world.params }),
}));
vi.mock("../../../api/client", async (load) => ({
  ...(await load<object>()),
  signInWithPassword: vi.fn(async () => {}),
  resetPassword: vi.fn(async () => {}),
  createAccount: vi.fn(async () => ({})),
  verifyCode: vi.fn(),
}));
vi.mock("../request-one-time-code", () => ({ requestOneTimeCode: vi.fn() }));
vi.mock("../../../app/config/config-provider", () => ({ useToggles: () => ({ passkeys: false }) }));
vi.mock("../../../app/session/session-provider", () => ({
  useSessionState: () => ({ refresh, abandonSignIn }),
}));

let flow: AuthFlowState;
let unmount = async () => {};

function Flow({ Step }: { Step: ComponentType }) {
  flow = useAuthFlow();
  return <Step />;
}

async function open(Step: ComponentType) {
  const drawn = await draw(
    <AuthFlowProvider>
      <Flow Step={Step} />
    </AuthFlowProvider>,
  );
  unmount = drawn.unmount;
}

const input = (testID: string) => byTestID(testID) as HTMLInputElement;

/** Types as a browser does, past React's own record of the value. */
const type = (testID: string, text: string) =>
  act(async () => {
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")?.set?.call(input(testID), text);
    input(testID).dispatchEvent(new Event("input", { bubbles: true }));
  });

/** A response that the test gives when it likes. */
function later<Response>() {
  const settle = {} as { resolve(response: Response): void; reject(error: unknown): void };
  const promise = new Promise<Response>((resolve, reject) => {
    Object.assign(settle, { resolve, reject });
  });
  return { promise, ...settle };
}

const content = () => document.body.textContent;

afterEach(() => unmount());

beforeEach(() => {
  vi.clearAllMocks();
  world.params = { challengeId: "c1" };
});

test("a wrong password is told with the tries that are left, and typed anew", async () => {
  const wrong = new ApiError(422, "PASSWORD_INVALID", undefined, { attemptsLeft: 2 });
  vi.mocked(signInWithPassword).mockRejectedValueOnce(wrong);
  await open(Password);
  await tap("password-submit");
  expect(content()).toContain("Enter your password.");
  await type("password-input", "guess");
  await tap("password-submit");
  expect(content()).toContain("That password is not right. 2 tries left.");
  expect(input("password-input").value).toBe("");

  await type("password-input", "right");
  await tap("password-submit");
  expect(vi.mocked(signInWithPassword).mock.calls).toEqual([
    ["c1", "guess"],
    ["c1", "right"],
  ]);
  expect(refresh).toHaveBeenCalledOnce();
});

test.each([
  ["ends the step", true, [["AuthError", { code: "WRONG_STEP" }]]],
  ["closes no other screen that the viewer went to meanwhile", false, []],
])("a challenge that is over %s", async (_, isFocused, replaced) => {
  world.navigation.isFocused.mockReturnValue(isFocused);
  vi.mocked(signInWithPassword).mockRejectedValueOnce(new ApiError(409, "WRONG_STEP"));
  await open(Password);
  await type("password-input", "right");
  await tap("password-submit");
  expect(world.navigation.replace.mock.calls).toEqual(replaced);
});

test("a new password is sent once it is strong and the same twice", async () => {
  await open(ResetPassword);
  await type("reset-password", "abc");
  await tap("reset-submit");
  expect(content()).toContain("Choose a stronger password: Fair or better.");
  await type("reset-password", "abcdefg1");
  expect(content()).toContain("The passwords do not match.");
  expect(resetPassword).not.toHaveBeenCalled();
  await type("reset-confirm", "abcdefg1");
  await tap("reset-sign-out-others");
  await tap("reset-submit");
  expect(resetPassword).toHaveBeenCalledExactlyOnceWith("c1", "abcdefg1", true);
});

test("an account is made once, however often the viewer asks for it to open", async () => {
  await open(CreateAccount);
  await type("create-first-name", " Mona ");
  await type("create-password", "abcdefg1");
  await tap("consent-terms");
  await tap("consent-age");
  await tap("create-submit");
  await tap("create-submit");
  expect(createAccount).toHaveBeenCalledOnce();
  expect(refresh).toHaveBeenCalledTimes(2);
  expect(flow.pending).toEqual({ profile: null, firstName: "Mona", passkey: false });
});

test("what becomes of a code says nothing about the one that replaced it", async () => {
  world.params = { challengeId: "old", channel: "email", destination: "a@b.c", maskedDestination: "a@b.c" };
  const sent = later<{ challengeId: string }>();
  const checked = later<{ next: string }>();
  vi.mocked(requestOneTimeCode).mockReturnValueOnce(sent.promise);
  vi.mocked(verifyCode).mockReturnValueOnce(checked.promise);
  await open(Verify);
  await tap("verify-resend");
  await type("verify-digit-1", "123456");
  expect(verifyCode).toHaveBeenCalledExactlyOnceWith("old", "123456");

  await act(async () => sent.resolve({ challengeId: "new" }));
  await act(async () => checked.reject(new ApiError(403, "CODE_LOCKED")));
  expect(byTestID("verify-error")).toBeNull();
  vi.mocked(verifyCode).mockResolvedValueOnce({ next: "done" });
  await type("verify-digit-1", "654321");
  expect(verifyCode).toHaveBeenLastCalledWith("new", "654321");
  expect(refresh).toHaveBeenCalledOnce();
});

const SENT = { challengeId: "c1", channel: "email", destination: "a@b.c", maskedDestination: "a@b.c" };

test("a right code whose account can't be read says so, and is sent no second time", async () => {
  world.params = SENT;
  vi.mocked(verifyCode).mockResolvedValueOnce({ next: "done" });
  refresh.mockResolvedValueOnce(false);
  await open(Verify);
  await type("verify-digit-1", "123456");
  expect(byTestID("verify-error")?.textContent).toBe("Something went wrong. Please try again.");
  await tap("verify-submit");
  expect(byTestID("verify-error")).toBeNull();
  expect(verifyCode).toHaveBeenCalledOnce();
  expect(refresh).toHaveBeenCalledTimes(2);
});

test("a code that turns out right once its step was left signs nobody in", async () => {
  world.params = SENT;
  const checked = later<{ next: string }>();
  vi.mocked(verifyCode).mockReturnValueOnce(checked.promise);
  await open(Verify);
  await type("verify-digit-1", "123456");
  await unmount();
  expect(abandonSignIn).not.toHaveBeenCalled();
  await act(async () => checked.resolve({ next: "done" }));
  expect(abandonSignIn).toHaveBeenCalledOnce();
  expect(refresh).not.toHaveBeenCalled();
});
