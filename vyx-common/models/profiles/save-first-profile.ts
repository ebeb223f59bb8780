import type { Profile } from "../service/me";
import { profileNameOk } from "./profile-name";

export interface FirstProfile {
  name: string;
  colour: string;
  /** The profile to name; without one a new profile is made. */
  existing: Pick<Profile, "id"> | null;
  activeId: string | null | undefined;
}

interface FirstProfileApi<Account> {
  updateProfile(profileId: string, changes: Record<string, unknown>): Promise<unknown>;
  createProfile(fields: Record<string, unknown>): Promise<Pick<Profile, "id">>;
  setActiveProfile(profileId: string): Promise<unknown>;
  getMe(): Promise<Account>;
}

/** Gives an account its first profile, and makes it the active one. Null when the name can't be used. */
export async function saveFirstProfile<Account>(
  api: FirstProfileApi<Account>,
  { name, colour, existing, activeId }: FirstProfile,
): Promise<Account | null> {
  if (!profileNameOk(name)) return null;
  const fields = { name: name.trim(), avatarColour: colour };
  if (existing) await api.updateProfile(existing.id, fields);
  const { id } = existing ?? (await api.createProfile({ ...fields, kind: "adult" }));
  if (id !== activeId) await api.setActiveProfile(id);
  return api.getMe();
}
