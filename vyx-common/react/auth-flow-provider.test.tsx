import { act } from "react";
import { expect, it } from "vitest";
import { render } from "../../toolkit-web/testing";
import { createFakeTimers } from "../models/memory-ports";
import { AuthFlowProvider, type AuthFlowState, useAuthFlow } from "./auth-flow-provider";
import { createMemoryPorts } from "./memory-ports";
import { PortsProvider } from "./ports-provider";

let flow: AuthFlowState;

function Screen() {
  flow = useAuthFlow();
  return null;
}

const identity = { mode: "email", identifier: "a@b.c", shown: "a@b.c", dialCode: "+971" } as const;

it("carries one sign-in from the form to its end", async () => {
  await render(
    <PortsProvider ports={createMemoryPorts({ clock: createFakeTimers(50) })}>
      <AuthFlowProvider>
        <Screen />
      </AuthFlowProvider>
    </PortsProvider>,
  );
  await act(async () => flow.setChallenge({ challengeId: "c" }));
  expect(flow.stage).toBe("identify");
  await act(async () => flow.setIdentity(identity));
  expect(flow).toMatchObject({ stage: "identify", challenge: null });
  await act(async () => flow.setChallenge({ challengeId: "c" }));
  expect(flow).toMatchObject({ stage: "code", challenge: { challengeId: "c", sentAtMs: 50 } });

  await act(async () => {
    flow.setVerified("create");
    flow.setPending({ firstName: "Mona" });
  });
  expect(flow).toMatchObject({ stage: "create", identity });
  await act(async () => flow.setVerified("done"));
  expect(flow).toMatchObject({ stage: "identify", identity: null, pending: { firstName: "Mona" } });
});
