/** `notifications` holds the notification keys; one counts as on only when it is exactly true. */
export interface AccountPreferences {
  quality: "auto" | "high" | "data-saver";
  downloadsWifiOnly: boolean;
  notifications: Readonly<Record<string, boolean>>;
}

export interface SignedInDevice {
  id: string;
  name: string;
  platform: "ios" | "android" | "web" | "tv";
  lastSeen: string;
}
