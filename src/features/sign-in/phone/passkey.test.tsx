import { act, type ReactElement } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createMemoryPasskeys } from "vyx-common/models/memory-ports";
import { ApiError } from "vyx-common/models/service";
import { AuthFlowProvider, type AuthFlowState, useAuthFlow } from "vyx-common/react";
import { setPasskeysAdapter } from "../../../adapters";
import { passkeyOptions, passkeyVerify } from "../../../api/client";
import { byTestID, draw, tap } from "../../../testing/render";
import { Passkey } from "./passkey";
import { SignIn } from "./sign-in";

const { navigation, refresh } = vi.hoisted(() => ({
  navigation: {
    replace: vi.fn(),
    reset: vi.fn(),
    canGoBack: () => false,
    isFocused: () => true,
    addListener: () => () => {},
  },
  refresh: vi.fn(async () => true),
}));
vi.mock("@react-navigation/native", async (load) => ({
  ...(await load<object>()),
  useNavigation: () => navigation,
  useRoute: () => ({}),
}));
vi.mock("../../../api/client", async (load) => ({
  ...(await load<object>()),
  passkeyOptions: vi.fn(async (purpose: string) => ({ challengeId: purpose, options: {} })),
  passkeyVerify: vi.fn(async () => {}),
}));
vi.mock("../../../app/config/config-provider", () => ({
  useToggles: () => ({ passkeys: true }),
  useConfig: () => ({ switches: {} }),
}));
vi.mock("../../../app/session/session-provider", () => ({
  useSession: () => null,
  useSessionState: () => ({ refresh, abandonSignIn() {} }),
}));

let flow: AuthFlowState;
let unmount = async () => {};

function Flow({ children }: { children: ReactElement }) {
  flow = useAuthFlow();
  return children;
}

async function open(screen: ReactElement) {
  const drawn = await draw(
    <AuthFlowProvider>
      <Flow>{screen}</Flow>
    </AuthFlowProvider>,
  );
  unmount = drawn.unmount;
}

const text = () => document.body.textContent;

afterEach(() => unmount());

beforeEach(() => {
  vi.clearAllMocks();
  setPasskeysAdapter(createMemoryPasskeys());
});

test("a passkey that a new account saved signs in later", async () => {
  await open(<Passkey />);
  await act(async () => flow.setPending({ firstName: "Mona", passkey: true }));
  await tap("passkey-save");
  expect(passkeyVerify).toHaveBeenCalledExactlyOnceWith("register", { id: "passkey" });
  expect(navigation.replace).toHaveBeenCalledExactlyOnceWith("FirstProfile");
  expect(flow.pending).toEqual({ firstName: "Mona", passkey: false });
  await unmount();

  await open(<SignIn />);
  await tap("signin-passkey");
  expect(passkeyVerify).toHaveBeenLastCalledWith("sign-in", { id: "passkey" });
  expect(refresh).toHaveBeenCalledOnce();
});

test("without a passkey on the device, signing in with one is simply over", async () => {
  await open(<SignIn />);
  await tap("signin-passkey");
  expect(passkeyOptions).toHaveBeenCalledOnce();
  expect([vi.mocked(passkeyVerify).mock.calls.length, refresh.mock.calls.length]).toEqual([0, 0]);
  expect(byTestID("signin-error")).toBeNull();
  expect(text()).toContain("Sign in with a passkey");
});

test("a passkey that can't be saved holds nobody up", async () => {
  vi.mocked(passkeyVerify).mockRejectedValueOnce(new ApiError(422, "PASSKEY_INVALID"));
  await open(<Passkey />);
  await tap("passkey-save");
  expect(text()).toContain("We couldn't save a passkey.");
  await tap("passkey-not-now");
  expect(navigation.reset).toHaveBeenCalledExactlyOnceWith({ index: 0, routes: [{ name: "Tabs" }] });
});
