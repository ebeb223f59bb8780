import { flag, orElse, record, type ValueOf } from "../values";

/** Version of the consent text that the viewer is asked about. */
export const CONSENT_TEXT_VERSION = 1;

/** Nothing is granted that the service doesn't name. */
const granted = orElse(flag, false);

/** What the viewer chose. */
export const consentChoicesRule = record({}, { analytics: granted, advertising: granted });
export interface ConsentChoices extends ValueOf<typeof consentChoicesRule> {}

/** What applies. The service decides it; it never follows from the choices on the device. */
export const effectiveConsentRule = record({}, { analytics: granted, personalisedAds: granted });
export interface EffectiveConsent extends ValueOf<typeof effectiveConsentRule> {}

export const CONSENT_NOT_GRANTED: Readonly<EffectiveConsent> = Object.freeze({
  analytics: false,
  personalisedAds: false,
});

export interface ConsentViewer {
  signedIn: boolean;
  profileId: string | null;
  kids: boolean;
}

export const consentAnswerRule = record(
  {},
  {
    choices: consentChoicesRule,
    effective: orElse(effectiveConsentRule, CONSENT_NOT_GRANTED),
    promptDue: orElse(flag, false),
  },
);
export interface ConsentAnswer extends ValueOf<typeof consentAnswerRule> {}

/** What screens read. */
export interface ConsentSnapshot {
  choices: ConsentChoices | null;
  effective: EffectiveConsent;
  /** The service has responded for the current viewer. */
  answered: boolean;
  kids: boolean;
}
