export { ProfileAvatar } from "./profile-avatar";
export { useOpenProfile } from "./use-pick-profile";
