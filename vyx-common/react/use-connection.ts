import { useSyncExternalStore } from "react";
import type { ConnectionState } from "../models/availability";
import { usePorts } from "./ports-provider";

export function useConnection(): ConnectionState {
  const { availability } = usePorts();
  return useSyncExternalStore(availability.subscribe, availability.connection);
}
