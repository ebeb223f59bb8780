export { AddProfileTile, ProfileAvatar } from "./profile-avatar";
export { usePickProfile } from "./use-pick-profile";
