/** Version of the consent text that the viewer is asked about. */
export const CONSENT_TEXT_VERSION = 1;

/** What the viewer chose. */
export interface ConsentChoices {
  analytics: boolean;
  advertising: boolean;
}

/** What applies. The service decides it; it never follows from the choices on the device. */
export interface EffectiveConsent {
  analytics: boolean;
  personalisedAds: boolean;
}

export const CONSENT_NOT_GRANTED: Readonly<EffectiveConsent> = Object.freeze({
  analytics: false,
  personalisedAds: false,
});

export interface ConsentViewer {
  signedIn: boolean;
  profileId: string | null;
  kids: boolean;
}

export interface ConsentAnswer {
  choices?: ConsentChoices;
  effective: EffectiveConsent;
  promptDue: boolean;
}

/** What screens read. */
export interface ConsentSnapshot {
  choices: ConsentChoices | null;
  effective: EffectiveConsent;
  /** The service has responded for the current viewer. */
  answered: boolean;
  kids: boolean;
}
