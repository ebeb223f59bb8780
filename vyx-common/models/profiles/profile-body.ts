import { type KidsRules, mergeKidsRules } from "./kids-rules";
import type { ProfileForm } from "./profile-form";
import { finalProfileName } from "./profile-name";
import { pinComplete } from "./profile-pin";

type Fields = Readonly<Record<string, unknown>>;

const bedtimeOf = ({ bedtimeStart: start, bedtimeEnd: end }: KidsRules) => start && { start, end };

const typedPin = ({ pinLock, pin }: ProfileForm) => (pinLock && pinComplete(pin) ? pin : undefined);

const given = (fields: Fields): Fields =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined));

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

/** The fields that differ; undefined when none do. */
function changed(before: Fields, after: Fields): Fields | undefined {
  const changes = Object.entries(after).filter(([name, value]) => !isSame(value, before[name]));
  return changes.length > 0 ? Object.fromEntries(changes) : undefined;
}

const policyOf = (rules: KidsRules): Fields => ({
  ageBand: rules.ageBand,
  maxMaturityRank: rules.maxMaturityRank,
  blockedTitleIds: rules.blockedTitleIds,
  bedtime: bedtimeOf(rules),
  dailyLimitMin: rules.dailyLimitMin,
});

export function createBody(form: ProfileForm, fallback: string): Fields {
  const { kind, avatarColour, language, autoplayNext, kids } = form;
  const policy = kids && {
    ...policyOf(kids),
    bedtime: bedtimeOf(kids) ?? undefined,
    dailyLimitMin: kids.dailyLimitMin ?? undefined,
  };
  return given({
    name: finalProfileName(form.name, fallback),
    kind,
    avatarColour,
    language,
    autoplayNext,
    pin: typedPin(form),
    kids: policy ? given(policy) : undefined,
  });
}

function kidsChanges(base: KidsRules, rules: KidsRules): Fields | undefined {
  const changes = changed(policyOf(base), policyOf(rules));
  // The service gives a new band a rank of its own.
  return changes?.ageBand ? { ...changes, maxMaturityRank: rules.maxMaturityRank } : changes;
}

/** Only what differs from the form as editing began; null when nothing does. */
export function patchBody(base: ProfileForm, form: ProfileForm, fallback: string): Fields | null {
  const { avatarColour, language, autoplayNext } = form;
  const fields = given({
    ...changed(base as unknown as Fields, {
      name: finalProfileName(form.name, fallback),
      avatarColour,
      language,
      autoplayNext,
    }),
    pin: base.pinLock && !form.pinLock ? null : typedPin(form),
    kids: base.kids && form.kids ? kidsChanges(base.kids, form.kids) : undefined,
  });
  return Object.keys(fields).length > 0 ? fields : null;
}

/** The same over the newest kids rules, which keep what another parent has changed since editing began. */
export function patchBodyOver(
  newest: KidsRules,
  base: ProfileForm,
  form: ProfileForm,
  fallback: string,
): Fields | null {
  const kids = base.kids && form.kids && mergeKidsRules(base.kids, form.kids, newest);
  return patchBody({ ...base, kids: newest }, { ...form, kids }, fallback);
}
