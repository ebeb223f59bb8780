/*
 * Nests the providers around the navigation and sets the launch layers beside it. Ports and the
 * API client lie outermost, followed by language, configuration, session, consent and the sign-in
 * flow, so an inner provider can read the outer ones but not the reverse. The brand cover,
 * `Launch` and the markers come after the screens and outside `GalleryLink`, so they stay mounted
 * when the gallery takes the screens' place.
 */
import { memo } from "react";
import { StatusBar } from "react-native";
import { SafeAreaProvider } from "react-native-safe-area-context";
import type { Locale } from "vyx-common/brand";
import type { Ports } from "vyx-common/react";
import { ApiProvider, AuthFlowProvider, LocalFirstProvider, PortsProvider } from "vyx-common/react";
import { apiClient } from "../../api/client";
import { isTV } from "../../platform/device";
import { ThemeProvider } from "../../ui/theme/theme";
import { ConfigProvider } from "../config/config-provider";
import { AppConsentProvider } from "../consent/consent-provider";
import { TvBrandCover } from "../launch/brand-cover-layer";
import { Launch } from "../launch/launch";
import { OrientationMarker } from "../launch/orientation-marker";
import { StartupMarker } from "../launch/startup-marker";
import { localFirst } from "../local-first/local-first";
import { LocaleProvider } from "../locale-provider";
import { SessionProvider } from "../session/session-provider";
import { GalleryLink } from "./gallery-link";
import { NavigationTheme } from "./navigation-theme";

/**
 * Both values come from `boot`. `locale` is only the one to begin with, which is why
 * `LocaleProvider` takes it as `initial`.
 */
export interface ShellProps {
  locale: Locale;
  ports: Ports;
}

/** Everything that screens rely on, and the screens. Each provider needs those around it. */
export const Shell = memo(function Shell({ locale, ports }: ShellProps) {
  // `App` spreads the same `Booted` object at each render, so both props stay identical and `memo`
  // skips this tree. `localFirst()` is read while rendering; `boot` has called `startLocalFirst`
  // by then, since the shell appears only with its result.
  return (
    <SafeAreaProvider>
      <StatusBar barStyle="light-content" />
      <ThemeProvider>
        <PortsProvider ports={ports}>
          <ApiProvider client={apiClient}>
            <LocaleProvider initial={locale}>
              <ConfigProvider>
                <SessionProvider>
                  <AppConsentProvider>
                    <AuthFlowProvider>
                      <LocalFirstProvider store={localFirst()}>
                        <GalleryLink>
                          <NavigationTheme />
                        </GalleryLink>
                      </LocalFirstProvider>
                      {isTV() && <TvBrandCover />}
                      <Launch />
                      <StartupMarker />
                      <OrientationMarker />
                    </AuthFlowProvider>
                  </AppConsentProvider>
                </SessionProvider>
              </ConfigProvider>
            </LocaleProvider>
          </ApiProvider>
        </PortsProvider>
      </ThemeProvider>
    </SafeAreaProvider>
  );
});
