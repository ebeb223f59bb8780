import { createContext, type ReactNode, useContext } from "react";
import type { ApiClient } from "../models/service";
import { useRequired } from "./use-required";

const ApiContext = createContext<ApiClient | null>(null);

export const ApiProvider = ({ client, children }: { client: ApiClient; children?: ReactNode }) => (
  <ApiContext value={client}>{children}</ApiContext>
);

export const useApi = () => useRequired(ApiContext, "useApi outside ApiProvider");
export const useOptionalApi = () => useContext(ApiContext);
