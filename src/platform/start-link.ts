import { Linking } from "react-native";
import { createStorage } from "./storage/storage";

/** Where a restart leaves the link that was opened before it: Android hands the next start the same one. */
export const OPENED_LINK_KEY = "app.openedLink";

const storage = createStorage();
let isOpened = false;

/** The link that opens the application, once. */
export async function openStartLink(): Promise<string | null> {
  isOpened = true;
  const link = await Linking.getInitialURL();
  if (link === null) return null;
  const opened = await storage.get(OPENED_LINK_KEY).catch(() => null);
  if (opened === null) return link;
  // The viewer may choose the same one again.
  await storage.remove(OPENED_LINK_KEY).catch(() => {});
  return link === opened ? null : link;
}

/** To be called before a restart. One that comes before any screen leaves the link to the next start. */
export async function keepOpenedLink(): Promise<void> {
  const link = isOpened ? await Linking.getInitialURL() : null;
  if (link !== null) await storage.set(OPENED_LINK_KEY, link);
}
