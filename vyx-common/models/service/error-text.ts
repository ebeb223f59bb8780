import { brandStrings } from "../../brand/installed-brand";
import type { TextKey } from "../../brand/strings/en";
import { ApiError, NETWORK_ERROR } from "./api-error";

const LONGEST_SHOWN_WAIT_SEC = 600;

type Translate = (key: TextKey, params?: Readonly<Record<string, string | number>>) => string;

const PASSWORD_NEEDS: Readonly<Record<string, TextKey>> = {
  "at least 8 characters": "password.needLength",
  "a letter": "password.needLetter",
  "a number": "password.needNumber",
};

/** The text for what the service says that a password needs. */
export const passwordNeedKey = (needs: unknown): TextKey =>
  (typeof needs === "string" && Object.hasOwn(PASSWORD_NEEDS, needs) && PASSWORD_NEEDS[needs]) ||
  "password.needRule";

const wholeMinutes = (seconds: number) => Math.max(1, Math.ceil(seconds / 60));

function pinWaitSec(error: ApiError, retryAfterSec: unknown): number | undefined {
  if (typeof retryAfterSec === "number") return retryAfterSec;
  return error.retryAfterMs === undefined ? undefined : error.retryAfterMs / 1000;
}

function plainKey(code: string): TextKey {
  const key = `err.${code}`;
  return Object.hasOwn(brandStrings().en, key) ? (key as TextKey) : "err.generic";
}

/** Message for the viewer about a failure, whatever was thrown. */
export function errorText(t: Translate, error: unknown): string {
  if (!(error instanceof ApiError)) return t("err.generic");
  if (error.code === NETWORK_ERROR) return t("err.NETWORK");

  const details = (error.details ?? {}) as Readonly<Record<string, unknown>>;
  const { attemptsLeft: left, retryAfterSec: sec } = details;
  const shortWait = typeof sec === "number" && sec < LONGEST_SHOWN_WAIT_SEC;

  switch (error.code) {
    case "CODE_INVALID":
      if (typeof left === "number") return t("err.CODE_INVALID_LEFT", { left });
      break;
    case "PASSWORD_INVALID":
      if (typeof left === "number") return t("err.PASSWORD_INVALID_LEFT", { left });
      break;
    case "PASSWORD_RULE":
      return t("err.PASSWORD_RULE", { need: t(passwordNeedKey(details.needs)) });
    case "PIN_LOCKED": {
      const waitSec = pinWaitSec(error, sec);
      return waitSec === undefined ? t("err.PIN_LOCKED") : t("pin.locked", { min: wholeMinutes(waitSec) });
    }
    case "RESEND_TOO_SOON":
      if (shortWait) return t("err.RESEND_TOO_SOON_IN", { sec });
      break;
    case "RATE_LIMITED":
      if (shortWait) return t("err.RATE_LIMITED_IN", { sec });
      break;
  }
  return t(plainKey(error.code));
}
