/*
 * Mounts the navigation container in the application's colours and typefaces and connects it with
 * what lies outside it. The remote control, the return to the root after an exit and the consent
 * prompt all work through the same container ref, which is why the prompt can stand beside the
 * container instead of inside a screen. On a television, changes of the application's state are
 * also passed on to the focus record.
 */
import { NavigationContainer, type Theme, useNavigationContainerRef } from "@react-navigation/native";
import { useEffect, useMemo } from "react";
import { AppState } from "react-native";
import { ConsentPrompt } from "../../features/privacy/consent-prompt";
import { linking } from "../../nav/linking";
import { Blank, RootStack } from "../../nav/root-stack";
import { screenTransition } from "../../nav/screen-transition";
import { useRootAfterExit } from "../../nav/use-root-after-exit";
import { isTV } from "../../platform/device";
import { TvFocusRecord } from "../../tv/focus-record";
import { resume } from "../../tv/focus-resume";
import { startRemoteInput } from "../../tv/remote-input";
import { useTheme } from "../../ui/theme/theme";
import type { Palette } from "../../ui/theme/tokens";
import { fontFor } from "../../ui/theme/type-style";

/**
 * The family is looked up for "en" whatever language the viewer has chosen.
 */
const face = (weight: number, fontWeight: "400" | "500" | "700") => ({
  fontFamily: fontFor("en", weight),
  fontWeight,
});

/**
 * `bold` and `heavy` share one face, as 700 is the heaviest weight that `face` accepts.
 */
export const navigationTheme = (c: Palette): Theme => ({
  dark: true,
  colors: {
    primary: c.brand,
    background: c.ground,
    card: c.surface,
    text: c.ink,
    border: c.line,
    notification: c.live,
  },
  fonts: {
    regular: face(400, "400"),
    medium: face(500, "500"),
    bold: face(700, "700"),
    heavy: face(700, "700"),
  },
});

/** The screens and what joins them to the remote control and the rest of the system. */
export function NavigationTheme() {
  const { c } = useTheme();
  // Kept while the palette is the same: a new theme object at each render would make everything
  // that reads the navigation theme render again.
  const theme = useMemo(() => navigationTheme(c), [c]);
  const container = useNavigationContainerRef();
  useRootAfterExit(container);

  useEffect(
    () =>
      startRemoteInput({
        navigation: {
          // `isReady` is asked first because the container can't answer before its navigator has
          // rendered, for instance while the fallback shows. Until then there is nothing to go
          // back to.
          canGoBack: () => container.isReady() && container.canGoBack(),
          goBack: () => container.goBack(),
        },
      }),
    [container],
  );

  useEffect(() => {
    if (!isTV()) return;
    const subscription = AppState.addEventListener("change", resume.onAppState);
    return () => subscription.remove();
  }, []);

  return (
    <>
      <TvFocusRecord>
        <NavigationContainer
          ref={container}
          linking={linking}
          fallback={<Blank testID="session-pending" />}
          theme={theme}
          documentTitle={{ enabled: false }}
          onStateChange={screenTransition}
        >
          <RootStack />
        </NavigationContainer>
      </TvFocusRecord>
      <ConsentPrompt navigation={container} />
    </>
  );
}
