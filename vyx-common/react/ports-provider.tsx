import { createContext, type ReactNode } from "react";
import { createAvailability } from "../models/availability";
import { createAppCache } from "../models/cache";
import { createPendingIntentStore, type PendingIntentStore } from "../models/navigation";
import { createStartupTracker } from "../models/startup";
import type { HostPorts, Ports } from "./ports";
import { useRequired } from "./use-required";

/** The host's ports with what the library makes where they lack it. */
export type ProvidedPorts = HostPorts &
  Pick<Ports, "availability" | "cache" | "startup"> & { pendingIntent: PendingIntentStore };

/** The library's entry that exports this. */
export const REACT_ENTRY = "react";

const PortsContext = createContext<ProvidedPorts | null>(null);

const complete = (ports: HostPorts): ProvidedPorts => ({
  ...ports,
  cache: ports.cache ?? createAppCache(ports.storage, ports.clock),
  startup: ports.startup ?? createStartupTracker(ports.clock),
  pendingIntent: createPendingIntentStore(ports.storage),
  availability: ports.availability ?? createAvailability({ clock: ports.clock }),
});

/** What is made lives as long as the ports, not as their provider on the screen. */
const completed = new WeakMap<HostPorts, ProvidedPorts>();

export function PortsProvider({ ports, children }: { ports: HostPorts; children?: ReactNode }) {
  const provided = completed.get(ports) ?? complete(ports);
  completed.set(ports, provided);
  return <PortsContext value={provided}>{children}</PortsContext>;
}

export const usePorts = () => useRequired(PortsContext, "usePorts outside PortsProvider");
