import type { ConsentChoices } from "vyx-common/models/consent";

export const NO_CHOICES: Readonly<ConsentChoices> = Object.freeze({ analytics: false, advertising: false });
export const ALL_CHOICES: Readonly<ConsentChoices> = Object.freeze({ analytics: true, advertising: true });
