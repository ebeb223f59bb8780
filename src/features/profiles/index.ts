export { AddProfileTile, ProfileAvatar } from "./profile-avatar";
export { needsPin, usePickProfile } from "./use-pick-profile";
