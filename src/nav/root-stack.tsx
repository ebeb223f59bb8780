import {
  CommonActions,
  NavigationContainerRefContext,
  type NavigationState,
  type PartialState,
} from "@react-navigation/native";
import { useContext, useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import {
  type AuthStage,
  presentationFor,
  routesFor,
  STAGE_ROUTE,
  sideFor,
  stageEntry,
  VIEWER_STEPS,
} from "vyx-common/models/navigation";
import { nextGate } from "vyx-common/models/session";
import { useAuthFlow } from "vyx-common/react";
import { brandCover } from "../app/launch/brand-cover";
import { clearGuestPlace, saveGuestPlace } from "../app/session/guest-place";
import { homeFollowsPress } from "../app/session/second-press";
import { useSessionState } from "../app/session/session-provider";
import { isTV } from "../platform/device";
import { FocusZone } from "../tv/focus-zone";
import { useTheme } from "../ui/theme/theme";
import { isHome, placeAfterSessionEnd } from "./place-after-session-end";
import { componentFor } from "./route-component";
import { ScreenBoundary } from "./screen-boundary";
import { createStackNavigator } from "./stack-navigator";
import { stackOptions } from "./stack-options";
import { useLeftSteps } from "./use-left-steps";
import { useNavigatorStage } from "./use-navigator-stage";

const Stack = createStackNavigator<Record<string, { challengeId?: string } | undefined>>();

/** Whether the navigator may render, or a previous one has to unmount first. */
export const navigatorPass = (shownKey: string | null, gateKey: string): "navigator" | "between" =>
  shownKey === null || shownKey === gateKey ? "navigator" : "between";

export function Blank({ testID }: { testID: string }) {
  const { c } = useTheme();
  return <View testID={testID} style={[styles.screen, { backgroundColor: c.ground }]} />;
}

/** The application's screens, as far as the viewer may see them. */
export function RootStack() {
  const { c } = useTheme();
  const { endedBy } = useSessionState();
  const container = useContext(NavigationContainerRefContext);
  const { setPending } = useAuthFlow();
  const stage = useNavigatorStage(container);
  const root = STAGE_ROUTE[stage];
  useLeftSteps();

  const [gate, setGate] = useState(() => nextGate(null, stage));
  if (gate.stage !== stage) setGate(nextGate(gate, stage));

  const [shownKey, setShownKey] = useState<string | null>(null);
  const pass = root === null ? "navigator" : navigatorPass(shownKey, gate.key);

  // The old navigator takes its state with it, so the state is kept before the blank pass.
  const left = useRef<{ state: ReturnType<NonNullable<typeof container>["getRootState"]> } | null>(null);
  if (pass === "between" && !left.current && container) left.current = { state: container.getRootState() };

  /** Counts the viewers whose profile is gone. */
  const [goneViewers, setGoneViewers] = useState(0);
  const previousStage = useRef<AuthStage>("unknown");
  useEffect(() => {
    const previous = previousStage.current;
    previousStage.current = stage;
    const entry = stageEntry(previous, stage);
    if (entry) {
      if (previous === "guest") saveGuestPlace(container?.getRootState());
      else setGoneViewers((count) => count + 1);
      container?.dispatch(CommonActions.navigate(entry));
    } else if (previous !== "unknown" && (stage === "guest" || stage === "signed-out")) {
      // Not on the first render: that would clear what a link has just requested.
      clearGuestPlace();
      setPending(null);
    }
  }, [stage, container, setPending]);

  useEffect(() => {
    if (root === null) return;
    setShownKey(gate.key);
    if (pass === "between" || !left.current) return;
    if (endedBy === "viewer") homeFollowsPress();
    const place = placeAfterSessionEnd(left.current.state, endedBy, stage);
    left.current = null;
    if (place && !isHome(place)) container?.resetRoot(place as PartialState<NavigationState>);
  }, [root, gate.key, pass, endedBy, stage, container]);

  // A navigator that mounts overrules what its screens do in their first effects, so they come one pass later.
  const [mountedKey, setMountedKey] = useState<string | null>(null);
  const drawnKey = root === null || pass === "between" ? null : gate.key;
  useEffect(() => setMountedKey(drawnKey), [drawnKey]);

  const side = sideFor(stage);
  if (root === null || side === null) return <Blank testID="session-pending" />;
  if (pass === "between") return <Blank testID="session-swap" />;

  const tv = isTV();
  const context = { signedOut: stage === "signed-out", root };
  return (
    <Stack.Navigator
      key={gate.key}
      initialRouteName={root}
      screenOptions={{ headerShown: false, animation: "slide_from_right" }}
      // A zone remembers its focus: a viewer who returns finds it where it was. Each of the tabs has its own.
      screenLayout={({ route, children }) => (
        <FocusZone remember={route.name !== "Tabs"} style={[styles.screen, { backgroundColor: c.ground }]}>
          {mountedKey === gate.key && <ScreenBoundary route={route.name}>{children}</ScreenBoundary>}
        </FocusZone>
      )}
      screenListeners={({ route }) => ({
        transitionEnd({ data }) {
          if (tv && !data.closing) brandCover.drawn(route.name);
        },
      })}
    >
      {routesFor(side).map((route) => (
        <Stack.Screen
          key={route.name}
          name={route.name}
          // Two sign-ins are two screens: a link for one leaves the other as it is.
          getId={({ params }) => params?.challengeId}
          // A new key removes a gone viewer's screens from the stack, also those that hold back a reset.
          navigationKey={VIEWER_STEPS.has(route.name) ? undefined : String(goneViewers)}
          getComponent={() => componentFor(route.name)}
          options={stackOptions(presentationFor(route, context), tv, route.name)}
        />
      ))}
    </Stack.Navigator>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
