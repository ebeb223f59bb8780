import { useEffect, useEffectEvent, useRef, useState } from "react";
import { Keyboard } from "react-native";
import {
  defaultProfileName,
  firstProfileColour,
  profileNameOk,
  saveFirstProfile,
  type TileColour,
} from "vyx-common/models/profiles";
import { noAnswer, type Profile } from "vyx-common/models/service";
import { useAuthFlow } from "vyx-common/react";
import { apiClient } from "../../api/client";
import { useI18n } from "../../app/locale-provider";
import { endSignIn } from "../../app/session/guest-place";
import { useSessionState } from "../../app/session/session-provider";
import type { GateNavigation } from "../../app/session/sign-in-gates";
import { useAuthStage } from "../../app/session/use-auth-stage";
import { useRequest } from "../../ui/form/use-request";

const onlyOne = (profiles: readonly Profile[]): Profile | null =>
  (profiles.length === 1 && profiles[0]) || null;

/** The first profile of an account: its name, its colour, and how it is saved. */
export function useFirstProfile(navigation: GateNavigation) {
  const { t } = useI18n();
  const { pending, setPending } = useAuthFlow();
  const { profiles, activeProfile, selectProfile, refresh } = useSessionState();
  const { busy, error, run } = useRequest<"save">();

  // One that was made but couldn't be opened: the next save goes on with it.
  const [made, setMade] = useState<Pick<Profile, "id"> | null>(null);
  const known = pending?.profile ?? onlyOne(profiles);

  // The service may have made one and its response been lost on the way.
  const hasAsked = useRef(false);
  async function findTarget() {
    const target = made ?? known;
    if (target || !hasAsked.current) return target;
    return onlyOne((await apiClient.getMe()).profiles);
  }

  const [name, setName] = useState("");
  const [colour, setColour] = useState<TileColour>(() => firstProfileColour(known));
  const [attempted, setAttempted] = useState(false);
  const fallback = defaultProfileName(known?.name || pending?.firstName, t("firstProfile.fallbackName"));
  const finalName = name.trim() || fallback;
  const nameOk = profileNameOk(finalName);

  async function request() {
    const service = {
      updateProfile: apiClient.updateProfile,
      async createProfile(fields: Record<string, unknown>) {
        hasAsked.current = true;
        const profile = await apiClient.createProfile(fields);
        setMade(profile);
        return profile;
      },
      setActiveProfile: (profileId: string) => selectProfile(profileId),
      getMe() {
        // While it is held, the account counts as new whatever the service says.
        setPending(null);
        return refresh();
      },
    };
    await saveFirstProfile(service, {
      name: finalName,
      colour,
      existing: await findTarget(),
      activeId: activeProfile?.id,
    });
    endSignIn(navigation);
  }

  /** A refusal may mean that another device has set the account up meanwhile. */
  async function refused(error: unknown) {
    if (!noAnswer(error)) {
      hasAsked.current = false;
      await refresh();
    }
    throw error;
  }

  const stage = useAuthStage();
  const choose = useEffectEvent(() => {
    // What another device has made isn't to be renamed here.
    if (!made && !hasAsked.current) navigation.replace?.("Profiles");
  });
  useEffect(() => {
    if (stage === "whos-watching") choose();
  }, [stage]);

  function save() {
    Keyboard.dismiss();
    setAttempted(true);
    if (nameOk) void run("save", () => request().catch(refused));
  }

  return {
    name,
    setName,
    colour,
    setColour,
    fallback,
    finalName,
    nameError: attempted && !nameOk ? t("firstProfile.nameRule") : undefined,
    error,
    busy: busy !== null,
    save,
  };
}
