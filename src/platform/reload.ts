import { reloadAppAsync } from "expo";
import { keepOpenedLink } from "./start-link";

export async function reloadApp(reason: string): Promise<void> {
  await keepOpenedLink().catch(() => {});
  await reloadAppAsync(reason);
}
