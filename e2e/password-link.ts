import { createTestDevice } from "../service/testing/device";
import type { ServiceControls } from "./service";

export const PASSWORD = "correct horse 1";

/** Gives the account `PASSWORD`, and returns the path and the challenge with which it signs in. */
export async function passwordLink({ apiUrl }: ServiceControls) {
  const elsewhere = createTestDevice(apiUrl, { deviceId: "elsewhere" });
  const { challengeId } = await elsewhere.requestCode("viewer@example.com", "", "en");
  await elsewhere.verifyCode(challengeId, "123456");
  await elsewhere.resetPassword(challengeId, PASSWORD, false);
  return { path: `signin/password?challengeId=${challengeId}`, challengeId };
}
