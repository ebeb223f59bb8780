import { formatTime } from "vyx-common/i18n";
import { createTestDevice } from "../../service/testing/device";
import type { ServiceControls } from "../service";

const bedtimeIn = (minutes: number) => formatTime(Date.now() + minutes * 60_000, "en");

/** The next application to open is a child's, whose bedtime is in so many minutes. */
export async function signInChild(service: ServiceControls, minutes: number) {
  const parent = createTestDevice(service.apiUrl, { deviceId: "parent" });
  await parent.signIn();
  const bedtime = { start: bedtimeIn(minutes), end: bedtimeIn(600) };
  await parent.updateProfile("prf_noor", { kids: { bedtime } });
  await service.signIn("prf_noor");
}
