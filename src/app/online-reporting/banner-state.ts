import type { TextKey } from "vyx-common/brand";
import type { ConnectionState } from "vyx-common/models/availability";

export type BannerState = ConnectionState | "degraded" | "recovered";

export interface BannerVariant {
  testID: string;
  /** Without it the banner offers no retry. */
  retryID?: string;
  titleKey: TextKey;
  icon: "offline" | "check";
}

const VARIANTS: Readonly<Partial<Record<BannerState, BannerVariant>>> = {
  "no-internet": {
    testID: "offline-banner",
    retryID: "offline-retry",
    titleKey: "state.offline.title",
    icon: "offline",
  },
  recovered: { testID: "recovered-banner", titleKey: "unavailable.recovered", icon: "check" },
};

/** The banner above the phone's tabs; a service that is down has its notices on the screens instead. */
export const bannerVariant = (state: BannerState): BannerVariant | undefined => VARIANTS[state];

export const tvIndicatorShown = (state: BannerState): boolean =>
  state === "no-internet" || state === "service-unavailable" || state === "degraded";
