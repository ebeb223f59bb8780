import type { ComponentType } from "react";
import type { RouteName, TabName } from "vyx-common/models/navigation";

type ScreenName = Exclude<RouteName, "Tabs"> | TabName;

/** A screen's code is run when the screen is first needed: a start has time for the home of its own device only. */
type Screen = () => ComponentType;

interface Screens {
  phone?: Screen;
  /** In place of the phone's screen on televisions. */
  tv?: Screen;
}

const home = (): typeof import("./home/phone/home") => require("./home/phone/home");
const tvHome = (): typeof import("./home/tv/tv-home") => require("./home/tv/tv-home");
const search = (): typeof import("./search/phone/search") => require("./search/phone/search");
const tvSearch = (): typeof import("./search/tv/tv-search") => require("./search/tv/tv-search");
const matches = (): typeof import("./matches/matches") => require("./matches/matches");
const watch = (): typeof import("./matches/watch") => require("./matches/watch");
const title = (): typeof import("./title/phone/title") => require("./title/phone/title");
const tvTitle = (): typeof import("./title/tv/tv-title") => require("./title/tv/tv-title");
const live = (): typeof import("./live/phone/live") => require("./live/phone/live");
const tvLive = (): typeof import("./live/tv/tv-live") => require("./live/tv/tv-live");
const signIn = (): typeof import("./sign-in/phone/steps") => require("./sign-in/phone/steps");
const tvSignIn = (): typeof import("./sign-in/tv/steps") => require("./sign-in/tv/steps");
const players = (): typeof import("../player/player-screens") => require("../player/player-screens");
const tvPlayer = (): typeof import("../player/tv-player") => require("../player/tv-player");
const myStuff = (): typeof import("./my-stuff/my-stuff") => require("./my-stuff/my-stuff");
const privacy = (): typeof import("./privacy/phone/privacy-settings") =>
  require("./privacy/phone/privacy-settings");
const tvPrivacy = (): typeof import("./privacy/tv/tv-privacy") => require("./privacy/tv/tv-privacy");
const profiles = (): typeof import("./profiles/phone/profiles") => require("./profiles/phone/profiles");
const tvProfiles = (): typeof import("./profiles/tv/tv-profiles") => require("./profiles/tv/tv-profiles");
const firstProfile = (): typeof import("./profiles/phone/first-profile") =>
  require("./profiles/phone/first-profile");
const tvFirstProfile = (): typeof import("./profiles/tv/tv-first-profile") =>
  require("./profiles/tv/tv-first-profile");
const profilePin = (): typeof import("./profiles/phone/profile-pin") =>
  require("./profiles/phone/profile-pin");
const profileEdit = (): typeof import("./profiles/phone/profile-edit") =>
  require("./profiles/phone/profile-edit");
const account = (): typeof import("./account/phone/account") => require("./account/phone/account");
const tvAccount = (): typeof import("./account/tv/tv-account") => require("./account/tv/tv-account");

/** The screen of each route and tab. Those without one show a placeholder. */
const SCREENS: Readonly<Partial<Record<ScreenName, Screens>>> = {
  Home: { phone: () => home().Home, tv: () => tvHome().TvHome },
  Search: { phone: () => search().Search, tv: () => tvSearch().TvSearch },
  Live: { phone: () => live().Live, tv: () => tvLive().TvLive },
  FirstProfile: { phone: () => firstProfile().FirstProfile, tv: () => tvFirstProfile().TvFirstProfile },
  Profiles: { phone: () => profiles().Profiles, tv: () => tvProfiles().TvProfiles },
  ProfilePin: { phone: () => profilePin().ProfilePin },
  ProfileEdit: { phone: () => profileEdit().ProfileEdit },
  Title: { phone: () => title().Title, tv: () => tvTitle().TvTitle },
  Player: { phone: () => players().PlayerScreen, tv: () => tvPlayer().TvPlayer },
  Matches: { phone: () => matches().Matches },
  Watch: { phone: () => watch().Watch },
  LivePlayer: { phone: () => players().LivePlayerScreen },
  Account: { phone: () => account().Account, tv: () => tvAccount().TvAccount },
  MyStuff: { phone: () => myStuff().MyStuff },
  Privacy: { phone: () => privacy().PrivacySettings, tv: () => tvPrivacy().TvPrivacy },
  SignIn: { phone: () => signIn().SignIn, tv: () => tvSignIn().TvSignIn },
  Verify: { phone: () => signIn().Verify, tv: () => tvSignIn().TvSignInCode },
  Password: { phone: () => signIn().Password },
  CreateAccount: { phone: () => signIn().CreateAccount },
  ResetPassword: { phone: () => signIn().ResetPassword },
  Passkey: { phone: () => signIn().Passkey },
  AuthError: { phone: () => signIn().AuthError },
};

const screenFor = (screens: Screens | undefined, tv: boolean) => (tv && screens?.tv) || screens?.phone;

export const screenOf = (name: RouteName | TabName, tv: boolean): ComponentType | undefined =>
  name === "Tabs" ? undefined : screenFor(SCREENS[name], tv)?.();

/** Each runs the code of one of the device's screens, so that it opens at once later. */
export const screenLoaders = (tv: boolean): Screen[] =>
  Object.values(SCREENS).flatMap((screens) => screenFor(screens, tv) ?? []);
