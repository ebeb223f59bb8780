/** The platform that screen requests and content reads name. */
export type ScreenPlatform = "android" | "androidtv" | "ios" | "tvos" | "web";

export function screenPlatform(os: string, tvKind?: string | null): ScreenPlatform {
  if (tvKind === "tvos") return "tvos";
  if (tvKind === "android-tv") return "androidtv";
  return os === "ios" || os === "android" ? os : "web";
}
