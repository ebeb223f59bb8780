export type SignInMode = "email" | "phone";

const MODES: readonly SignInMode[] = ["email", "phone"];

/** How a viewer may say who they are; a service that offers neither way means neither switch. */
export function signInModes(switches: Readonly<Record<string, boolean>>): readonly SignInMode[] {
  const on = (name: string) => switches[name] !== false;
  const offered: Readonly<Record<SignInMode, boolean>> = {
    email: on("signin.email"),
    phone: on("signin.sms") || on("signin.whatsapp"),
  };
  const modes = MODES.filter((mode) => offered[mode]);
  return modes.length > 0 ? modes : MODES;
}
