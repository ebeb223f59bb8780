import type { Me } from "vyx-common/models/service";

/** Whether the service keeps where this viewer is. */
export const savesPosition = (me: Me | null): boolean => me?.signedIn === true;
