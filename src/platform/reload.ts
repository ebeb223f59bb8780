import { reloadAppAsync } from "expo";

export const reloadApp = (reason: string): Promise<void> => reloadAppAsync(reason);
