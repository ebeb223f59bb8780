import { Linking, Share } from "react-native";

export async function openLink(url: string): Promise<void> {
  await Linking.openURL(url);
}

export interface Shared {
  title: string;
  message: string;
  url: string;
}

export async function share(content: Shared): Promise<void> {
  await Share.share(content);
}
