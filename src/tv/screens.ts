import { defineFocusOrder } from "./focus-order";

/** What can have focus on each TV screen. */
export const TV_SCREENS = {
  TvSignIn: defineFocusOrder("TvSignIn", {
    order: [
      "modeEmail",
      "modePhone",
      "identifier",
      "sendCode",
      "backHome",
      "retry",
      "unavailableRetry",
      "code",
      "verify",
      "newCode",
      "changeIdentifier",
      "privacy",
    ],
    initial: "identifier",
    links: {
      identifier: { down: "sendCode" },
      sendCode: { up: "identifier" },
      backHome: { up: "identifier" },
      code: { down: "verify" },
      verify: { up: "code" },
      newCode: { up: "code" },
      changeIdentifier: { up: "code" },
    },
  }),
  TvHome: defineFocusOrder("TvHome", {
    order: [
      "navItem",
      "livePill",
      "heroPlay",
      "heroMyList",
      "heroSecondary",
      "chip",
      "railItem",
      "rowState",
      "filterAll",
      "retry",
    ],
    initial: "railItem",
  }),
  TvTitle: defineFocusOrder("TvTitle", {
    order: [
      "play",
      "startOver",
      "trailer",
      "episodes",
      "myList",
      "tracks",
      "seasonTab",
      "episodeCard",
      "audioTrack",
      "captionTrack",
      "tracksClose",
      "backHome",
      "retry",
    ],
    initial: "play",
  }),
  TvPlayer: defineFocusOrder("TvPlayer", {
    order: [
      "scrubber",
      "seekBack",
      "playPause",
      "seekForward",
      "startOver",
      "nextEpisode",
      "audioTrack",
      "captionTrack",
      "back",
      "retry",
      "unavailableRetry",
      "wake",
    ],
    initial: "playPause",
  }),
  TvSearch: defineFocusOrder("TvSearch", {
    order: ["searchField", "keyboardKey", "retry", "resultItem", "genreItem"],
    initial: "searchField",
  }),
  TvProfiles: defineFocusOrder("TvProfiles", {
    order: ["profile", "unavailableRetry", "pinKey", "pinCancel", "pinContinue"],
    initial: "profile",
  }),
  TvFirstProfile: defineFocusOrder("TvFirstProfile", {
    order: ["name", "colour", "save"],
    initial: "name",
    links: {
      name: { down: "colour.0" },
      colour: { up: "name", down: "save" },
    },
  }),
  TvLive: defineFocusOrder("TvLive", {
    order: ["watch", "startOver", "onNowRow", "dayChip", "guideRetry", "guideBlock", "reminderRemove"],
    initial: "watch",
  }),
  TvAccount: defineFocusOrder("TvAccount", {
    order: ["profile", "unavailableRetry", "locale", "privacy", "signOut"],
    initial: "profile",
  }),
  TvConsent: defineFocusOrder("TvConsent", {
    order: ["accept", "reject", "manage", "analytics", "advertising", "save", "close"],
    initial: "manage",
  }),
  TvPrivacy: defineFocusOrder("TvPrivacy", {
    order: ["analytics", "advertising", "save", "back"],
    initial: "analytics",
  }),
} as const;
