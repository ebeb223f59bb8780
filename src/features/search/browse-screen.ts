import type { ScreenPlatform } from "vyx-common/i18n";
import type { AudienceScreen } from "vyx-common/models/content";
import { type ScreenProfile, screenQueryFor, searchBrowse } from "vyx-common/models/home";
import { getSharedScreen } from "../../app/content/reads";

/** The screen with the browse tiles. The service applies a kids profile's rules. */
export const getBrowseScreen = (
  profile: ScreenProfile | null,
  platform: ScreenPlatform,
  contentVersion: number,
  signal?: AbortSignal,
): Promise<AudienceScreen> =>
  getSharedScreen(searchBrowse.key, screenQueryFor(profile, null, platform, contentVersion), signal);
