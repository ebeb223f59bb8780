import * as library from "vyx-common/models/account";

/** The groups of the account page; this application's has the plan among them. */
export const sectionsFor = (
  ...given: Parameters<typeof library.sectionsFor>
): readonly library.AccountSection[] =>
  library.sectionsFor(...given).flatMap((section) => (section === "devices" ? ["plan", section] : section));
