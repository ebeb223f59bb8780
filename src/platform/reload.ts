import { reloadAppAsync } from "expo";
import { brand } from "vyx-common/brand/pandovira";
import { keepNextLink, keepOpenedLink } from "./start-link";

export interface NextStart {
  /** Opens the link again that has opened the application. */
  opensLinkAgain?: boolean;
  /** Where it begins if no link leads elsewhere. */
  path?: string;
}

/** Starts the application anew. */
export async function reloadApp(reason: string, { opensLinkAgain, path }: NextStart = {}): Promise<void> {
  if (!opensLinkAgain) await keepOpenedLink().catch(() => {});
  if (path) await keepNextLink(`${brand.scheme}://${path}`).catch(() => {});
  await reloadAppAsync(reason);
}
