import { act } from "react";
import { expect, it, vi } from "vitest";
import { render } from "../../toolkit-web/testing";
import { useAvailability } from "../unused/react/use-availability";
import { useOnline, useOnRetry } from "../unused/react/use-online";
import { useStartup } from "../unused/react/use-startup";
import { createMemoryPorts } from "./memory-ports";
import { PortsProvider, usePorts } from "./ports-provider";
import { useConnection } from "./use-connection";

let provided: ReturnType<typeof usePorts>;
let search: ReturnType<typeof useAvailability>;
let online: ReturnType<typeof useOnline>;
let startup: ReturnType<typeof useStartup>;
let connection: string;

function Screen({ onRetry }: { onRetry: () => void }) {
  provided = usePorts();
  search = useAvailability("search");
  connection = useConnection();
  online = useOnline();
  startup = useStartup();
  useOnRetry(onRetry);
  return null;
}

it("follows the ports, which it makes once where the host has none", async () => {
  const ports = createMemoryPorts();
  const tree = (onRetry: () => void) => (
    <PortsProvider ports={ports}>
      <Screen onRetry={onRetry} />
    </PortsProvider>
  );
  const first = vi.fn();
  const latest = vi.fn();
  const { rerender } = await render(tree(first));
  const before = provided;
  await rerender(tree(latest));
  expect(provided).toBe(before);
  const others = await render(
    <PortsProvider ports={createMemoryPorts()}>
      <Screen onRetry={() => {}} />
    </PortsProvider>,
  );
  expect(provided.pendingIntent).not.toBe(before.pendingIntent);
  await others.unmount();
  await (await render(tree(latest))).unmount();
  expect(provided).toBe(before);

  expect([search.available, connection, online.offline]).toEqual([true, "online", false]);
  const request = { method: "GET", path: "/search?q=a", status: 503 };
  await act(async () => provided.availability.onNetwork(true, request));
  expect([search.available, connection]).toEqual([false, "online"]);
  await act(async () => provided.availability.onNetwork(false, request));
  expect(connection).toBe("service-unavailable");

  await act(async () => ports.online.reportNetwork(false));
  expect(online.offline).toBe(true);
  online.retryAll();
  expect([first.mock.calls.length, latest.mock.calls.length]).toEqual([0, 1]);

  await act(async () => {
    startup.markReady("me");
    startup.markInteractive();
  });
  expect([startup.launchDone, startup.fontsDone, [...startup.readySteps]]).toEqual([true, false, ["me"]]);
});
