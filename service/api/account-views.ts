import type { Me, Profile as ProfileView } from "vyx-common/models/service";
import type { Account, Profile } from "../state/records";

export const profileView = (profile: Profile): ProfileView => ({
  id: profile.id,
  name: profile.name,
  kind: profile.kind,
  avatarColour: profile.avatarColour,
  language: profile.language,
  hasPin: profile.pin !== null,
  autoplayNext: profile.autoplayNext,
  autoplayPreviews: profile.autoplayPreviews,
  subtitleSize: profile.subtitleSize,
});

export const signedOutView: Me = { signedIn: false, profiles: [], activeProfile: null };

export const meView = (account: Account, active: Profile | null): Me => ({
  signedIn: true,
  profiles: account.profiles.map(profileView),
  activeProfile: active && profileView(active),
  plan: account.plan,
});
