import { Linking, Share } from "react-native";

/** Opens a page outside the application, where there is anything to open it with. */
export function openLink(url: string): void {
  Linking.openURL(url).catch(() => {});
}

export interface Shared {
  title: string;
  message: string;
  url: string;
}

export async function share(content: Shared): Promise<void> {
  await Share.share(content);
}
