import { useCallback, useState } from "react";
import type { ScreenPlatform } from "vyx-common/i18n";
import type { AudienceScreen } from "vyx-common/models/content";
import { useContentVersion } from "../../app/config/config-provider";
import { useReading } from "../../app/freshness";
import { useActiveProfile } from "../../app/session/session-provider";
import { getBrowseScreen } from "./browse-screen";

/** The browse tiles' screen. The last one stays when it can't be read again. */
export function useBrowseScreen(
  platform: ScreenPlatform,
): [screen: AudienceScreen | undefined, reload: () => void] {
  // Each reading of the account gives another record of the same profile.
  const { id, kind } = useActiveProfile() ?? {};
  const version = useContentVersion();
  const [screen, setScreen] = useState<AudienceScreen>();

  const load = useCallback(
    async (signal?: AbortSignal) => {
      const profile = id && kind ? { id, kind } : null;
      const next = await getBrowseScreen(profile, platform, version, signal).catch(() => undefined);
      if (next && !signal?.aborted) setScreen(next);
    },
    [id, kind, platform, version],
  );
  useReading(
    useCallback(() => {
      const cancel = new AbortController();
      void load(cancel.signal);
      return () => cancel.abort();
    }, [load]),
  );
  return [screen, () => void load()];
}
