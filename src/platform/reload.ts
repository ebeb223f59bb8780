import { reloadAppAsync } from "expo";
import { keepOpenedLink } from "./start-link";

/** Starts the application anew; with `opensLinkAgain`, at the link that has opened it. */
export async function reloadApp(reason: string, opensLinkAgain = false): Promise<void> {
  if (!opensLinkAgain) await keepOpenedLink().catch(() => {});
  await reloadAppAsync(reason);
}
