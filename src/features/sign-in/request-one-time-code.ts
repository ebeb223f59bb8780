import type { Locale } from "vyx-common/brand";
import type { CodeChallenge } from "vyx-common/models/service";
import { captcha } from "../../adapters";
import { requestCode } from "../../api/client";

/** Has a code sent to an address or a number. */
export async function requestOneTimeCode(identifier: string, locale: Locale): Promise<CodeChallenge> {
  const token = await captcha().getToken("signin");
  return requestCode(identifier, token, locale);
}
