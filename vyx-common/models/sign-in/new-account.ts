import type { TextKey } from "../../brand";
import { MIN_SCORE, passwordScore } from "./password-strength";

export interface CreateAccountForm {
  firstName: string;
  password: string;
  country: string;
  terms: boolean;
  age: boolean;
}

export type MissingField = "firstName" | "password" | "country" | "consents";

export const MISSING_KEY: Readonly<Record<MissingField, TextKey>> = {
  firstName: "create.needFirstName",
  password: "create.needPassword",
  country: "create.needCountry",
  consents: "create.needConsents",
};

/** Missing fields of a new account, in the order of the form. */
export function createMissing(form: CreateAccountForm): MissingField[] {
  const given: Readonly<Record<MissingField, boolean>> = {
    firstName: form.firstName.trim() !== "",
    password: passwordScore(form.password) >= MIN_SCORE,
    country: /^[A-Z]{2}$/.test(form.country),
    consents: form.terms && form.age,
  };
  return (Object.keys(given) as MissingField[]).filter((field) => !given[field]);
}
