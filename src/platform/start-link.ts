import { Linking } from "react-native";
import { vault } from "./storage/vault";

/**
 * Where a restart leaves the link that was opened before it: Android hands the next start the same one. It may bring the
 * challenge of a sign-in, so it is kept in secure storage.
 */
export const OPENED_LINK_KEY = "app.openedLink";

/** Where it leaves the link to open in place of that one. */
const NEXT_LINK_KEY = "app.nextLink";

let isOpened = false;

async function take(key: string): Promise<string | null> {
  const text = await vault.get(key).catch(() => null);
  if (text !== null) await vault.remove(key).catch(() => {});
  return text;
}

/** The link that opens the application, once: the viewer may choose the same one again. */
export async function openStartLink(): Promise<string | null> {
  isOpened = true;
  const [link, opened, next] = await Promise.all([
    Linking.getInitialURL(),
    take(OPENED_LINK_KEY),
    take(NEXT_LINK_KEY),
  ]);
  return link === opened ? next : link;
}

/** To be called before a restart. One that comes before any screen leaves the link to the next start. */
export async function keepOpenedLink(): Promise<void> {
  const link = isOpened ? await Linking.getInitialURL() : null;
  if (link !== null) await vault.set(OPENED_LINK_KEY, link);
}

/** The next start opens this link, unless Android has a new one for it. */
export const keepNextLink = (link: string): Promise<void> => vault.set(NEXT_LINK_KEY, link);
