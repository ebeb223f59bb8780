import { useI18n } from "../../../app/locale-provider";
import { JourneyStrip } from "../../../ui/form/journey-strip";
import { usePasskeysOffered } from "../exchange-passkey";

const LABELS = {
  verify: "signin.journeyVerify",
  account: "signin.journeyAccount",
  secure: "signin.journeySecure",
  profile: "signin.journeyProfile",
} as const;

type JourneyStep = keyof typeof LABELS;

/** How far a new account has come. */
export function NewAccountJourney({ step }: { step: JourneyStep }) {
  const { t } = useI18n();
  const passkeysOffered = usePasskeysOffered();
  const steps = (Object.keys(LABELS) as JourneyStep[]).filter((each) => each !== "secure" || passkeysOffered);
  return <JourneyStrip steps={steps.map((each) => t(LABELS[each]))} current={steps.indexOf(step)} />;
}
