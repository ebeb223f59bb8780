/** Parts of the service that can be down independently of each other. */
export const CAPABILITIES = [
  "signIn",
  "account",
  "playbackStart",
  "search",
  "sync",
  "purchase",
  "liveState",
  "content",
] as const;

export type Capability = (typeof CAPABILITIES)[number];

// The first match decides.
const PATHS: readonly (readonly [RegExp, Capability])[] = [
  [/^\/auth(\/|$)/, "signIn"],
  [/^\/search([/?]|$)|^\/me\/recent-searches/, "search"],
  [/^\/me\/(sync|my-list|rows|favourites|likes)([/?]|$)/, "sync"],
  [/^\/me([/?]|$)/, "account"],
  [/^\/playback([/?]|$)/, "playbackStart"],
  [/^\/(purchases?|entitlements)([/?]|$)/, "purchase"],
  [/^\/(matches|live)([/?]|$)/, "liveState"],
  [/^\/(screens|titles|guide|channels|content)([/?]|$)/, "content"],
];

/** The feature that a call belongs to, by its path under the API's base URL. */
export const capabilityOfPath = (path: string): Capability | undefined =>
  PATHS.find(([pattern]) => pattern.test(path))?.[1];
