import type { ScreenPlatform } from "vyx-common/i18n";
import type { AudienceScreen } from "vyx-common/models/content";
import { type ScreenProfile, screenQueryFor, searchBrowse } from "vyx-common/models/home";
import { getScreen } from "../../app/content/reads";

/** The screen that the browse tiles come from. A kids profile's rules are the service's to apply. */
export const getBrowseScreen = (
  profile: ScreenProfile | null,
  platform: ScreenPlatform,
  contentVersion: number,
  signal?: AbortSignal,
): Promise<AudienceScreen> =>
  getScreen(searchBrowse.key, screenQueryFor(profile, null, platform, contentVersion), signal);
