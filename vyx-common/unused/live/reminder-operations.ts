import type { PendingIntentStore } from "../../models/navigation";
import { type ApiClient, isAbortError, type Me, type Reminder } from "../../models/service";
import { requireAuth } from "../../models/session";

type Session = Me | null | undefined;

/** None without an account, and null when they can't be read. */
export async function loadReminders(
  api: Pick<ApiClient, "listReminders">,
  me: Session,
  signal?: AbortSignal,
): Promise<readonly Reminder[] | null> {
  if (me?.signedIn !== true) return [];
  try {
    return (await api.listReminders(signal)).items;
  } catch (error) {
    if (isAbortError(error)) throw error;
    return null;
  }
}

export type ToggledReminder = { status: "signin" } | { status: "done"; reminded: boolean };

/** Sets or removes a reminder. Without an account the wish is kept, and sign-in opens. */
export async function toggleReminder(
  api: Pick<ApiClient, "setReminder" | "removeReminder">,
  intents: Pick<PendingIntentStore, "save">,
  me: Session,
  openSignIn: () => void,
  programmeId: string,
  isSet: boolean,
  returnTo?: string,
): Promise<ToggledReminder> {
  const mayGoOn = await requireAuth(intents, "reminder", me, openSignIn, { targetId: programmeId, returnTo });
  if (!mayGoOn) return { status: "signin" };
  await (isSet ? api.removeReminder(programmeId) : api.setReminder(programmeId));
  return { status: "done", reminded: !isSet };
}
