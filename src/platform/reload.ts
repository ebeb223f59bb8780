import { reloadAppAsync } from "expo";
import { brand } from "vyx-common/brand/pandovira";
import { keepNextLink, keepOpenedLink } from "./start-link";

/** Starts the application anew, at `path` if one is given and no new link leads elsewhere. */
export async function reloadApp(reason: string, path?: string): Promise<void> {
  await keepOpenedLink().catch(() => {});
  if (path) await keepNextLink(`${brand.scheme}:/${path}`).catch(() => {});
  await reloadAppAsync(reason);
}
