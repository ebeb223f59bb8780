import { useRef, useState } from "react";
import { Keyboard } from "react-native";
import {
  createBody,
  finalProfileName,
  formFromProfile,
  formProblems,
  kidsRulesOf,
  newProfileForm,
  type ProfileForm,
  patchBody,
  patchBodyOver,
} from "vyx-common/models/profiles";
import { noAnswer, type Profile, type ProfileKind } from "vyx-common/models/service";
import { apiClient } from "../../api/client";
import { useI18n } from "../../app/locale-provider";
import { useSessionState } from "../../app/session/session-provider";
import { useProfilePolicy } from "../../app/session/use-profile-policy";
import { useRequest } from "../../ui/form/use-request";

interface Draft {
  /** Null for a new one. */
  profile: Profile | null;
  /** The form as editing began. It stays, or a refreshed profile would look like edits to undo. */
  base: ProfileForm;
  form: ProfileForm;
}

/** The profile under this id, or a new one without an id, as far as it can be edited yet. */
function useDraft(profileId: string | undefined) {
  const { locale } = useI18n();
  const { profiles } = useSessionState();
  const [draft, setDraft] = useState<Draft | null>(null);
  const found = profiles.find(({ id }) => id === profileId) ?? null;
  const profile = draft ? draft.profile : found;
  const { policy, error, loading, reload } = useProfilePolicy(profile?.kind === "kids" ? profile.id : null);

  const usedColours = profiles.map(({ avatarColour }) => avatarColour);
  function firstForm(): ProfileForm | null {
    if (profileId === undefined) return newProfileForm("adult", usedColours, locale);
    if (!found || (found.kind === "kids" && !policy)) return null;
    return formFromProfile(found, policy ?? null);
  }
  const base = draft ? null : firstForm();
  if (base) setDraft({ profile: found, base, form: base });

  const change = (changes: Partial<ProfileForm>) =>
    setDraft((current) => current && { ...current, form: { ...current.form, ...changes } });
  const changeKind = (kind: ProfileKind) =>
    setDraft((current) => {
      if (!current || current.form.kind === kind) return current;
      const { name, language } = current.form;
      return { ...current, form: { ...newProfileForm(kind, usedColours, language), name } };
    });
  return {
    draft,
    missing: profileId !== undefined && !profile,
    policy: { failed: error !== undefined && !loading, reload },
    change,
    changeKind,
  };
}

/** Adds or changes a profile. `onDone` leaves the screen. */
export function useProfileEditor(profileId: string | undefined, onDone: () => void) {
  const { t } = useI18n();
  const { profiles, refresh } = useSessionState();
  const { draft, missing, policy, change, changeKind } = useDraft(profileId);
  const { busy, error, run } = useRequest<"save" | "delete">();
  const [submitted, setSubmitted] = useState(false);
  const [isDone, setIsDone] = useState(false);
  const [asksToDelete, setAsksToDelete] = useState(false);
  const fallback = t("profile.newName");
  const problems = draft ? formProblems(draft.form, draft.profile, fallback) : [];

  /**
   * The profiles before a request whose response was lost. The service may have made another one all the same, and then
   * refuses the name the second time.
   */
  const before = useRef<readonly Profile[]>(undefined);
  async function create(form: ProfileForm) {
    try {
      await apiClient.createProfile(createBody(form, fallback));
    } catch (error) {
      if (noAnswer(error)) before.current ??= profiles;
      const known = before.current;
      if (!known) throw error;
      const name = finalProfileName(form.name, fallback);
      const isMade = (each: Profile) => each.name === name && !known.some(({ id }) => id === each.id);
      if (!(await apiClient.getMe()).profiles.some(isMade)) throw error;
    }
  }

  async function send({ profile, base, form }: Draft) {
    if (!profile) return create(form);
    let changes = patchBody(base, form, fallback);
    if (changes?.kids) {
      // Where the newest rules can't be read, the changes are saved all the same.
      const newest = await apiClient
        .getProfilePolicy(profile.id, undefined, { retry: false })
        .catch(() => null);
      if (newest) changes = patchBodyOver(kidsRulesOf(newest), base, form, fallback);
    }
    return changes && apiClient.updateProfile(profile.id, changes);
  }

  async function finish() {
    setIsDone(true);
    await refresh();
    onDone();
  }

  function save() {
    Keyboard.dismiss();
    setSubmitted(true);
    if (draft && problems.length === 0) void run("save", () => send(draft).then(finish));
  }

  function remove() {
    const profile = draft?.profile;
    if (!profile) return;
    const closeAlert = () => setAsksToDelete(false);
    void run("delete", () => apiClient.deleteProfile(profile.id).finally(closeAlert).then(finish));
  }

  return {
    draft,
    missing,
    policy,
    fallback,
    /** Shown from the first attempt to save. */
    problems: submitted ? problems : [],
    error,
    busy,
    /** Nothing is left to do but to leave, whatever the profile has become. */
    isDone,
    change: busy ? () => {} : change,
    changeKind: busy ? () => {} : changeKind,
    save,
    remove,
    asksToDelete,
    setAsksToDelete,
  };
}

export type ProfileEditor = ReturnType<typeof useProfileEditor>;
