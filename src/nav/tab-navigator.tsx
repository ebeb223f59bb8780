import { type BottomTabNavigationProp, createBottomTabNavigator } from "@react-navigation/bottom-tabs";
import { type ParamListBase, useFocusEffect } from "@react-navigation/native";
import { type ComponentType, type ReactElement, useCallback, useEffectEvent, useMemo } from "react";
import { type RouteName, stageStep, type TabName, visibleTabs } from "vyx-common/models/navigation";
import { useToggles } from "../app/config/config-provider";
import { useActiveProfile, useSession } from "../app/session/session-provider";
import {
  type Navigate,
  pressAvatar,
  useGateNavigation,
  useOpenSignInFromNav,
  usePendingAuthIntent,
  useRequireSignIn,
} from "../app/session/sign-in-gates";
import { useAuthStage } from "../app/session/use-auth-stage";
import { screenOf } from "../features/screens";
import { isTV } from "../platform/device";
import { VISIBILITY } from "../platform/view/visibility";
import { perViewer } from "./per-viewer";
import { Placeholder } from "./placeholder";
import { ScreenBoundary } from "./screen-boundary";
import { TabBar } from "./tab-bar";
import { TabScreen } from "./tab-screen";
import { createTvTabNavigator } from "./tv-tabs-navigator";

const PhoneTabs = createBottomTabNavigator<ParamListBase>();
const TvTabs = createTvTabNavigator();

interface TabPress {
  preventDefault(): void;
}

function componentFor(name: TabName): ComponentType {
  if (name === "Account") return AccountTab;
  return name === "Downloads" ? TabScreen : (screenOf(name, isTV()) ?? Placeholder);
}

function useVisibleTabs(): readonly TabName[] {
  const { downloads } = useToggles();
  const kids = useActiveProfile()?.kind === "kids";
  return useMemo(() => visibleTabs({ downloads }, kids), [downloads, kids]);
}

/** Keeps a viewer without an account out of the Account tab and opens sign-in instead. */
function useAccountGuard(): (press: TabPress) => void {
  const openSignIn = useOpenSignInFromNav();
  const requireSignIn = useRequireSignIn();
  return (press) => {
    if (isTV()) {
      if (openSignIn()) press.preventDefault();
      return;
    }
    let allowed = false;
    requireSignIn("account", () => {
      allowed = true;
    });
    if (!allowed) press.preventDefault();
  };
}

/**
 * Links lead past the tab bar, so the tab itself sends a guest to sign-in as well, and on phones a viewer without a
 * profile to the choice of one. Back then leads to Home.
 */
function AccountTab() {
  const isGuest = useSession()?.signedIn !== true;
  const stage = useAuthStage();
  const step = isTV() ? null : stageStep(stage);
  const { navigate }: { navigate: (name: RouteName | TabName) => void } = useGateNavigation();
  const guardAccount = useAccountGuard();
  const turnAway = useEffectEvent(() => {
    navigate("Home");
    if (step) navigate(step);
    else guardAccount({ preventDefault() {} });
  });
  const isClosed = isGuest || step !== null;
  useFocusEffect(
    useCallback(() => {
      if (isClosed) turnAway();
    }, [isClosed]),
  );
  const Screen = screenOf("Account", isTV()) ?? Placeholder;
  return isClosed ? null : <Screen />;
}

interface TabOptionsInput {
  navigation: BottomTabNavigationProp<ParamListBase>;
  route: { key: string };
}

/** In browsers the screens of the other tabs lie behind this one's, where the Tab key would find them. */
function tabOptions({ navigation, route }: TabOptionsInput) {
  const { routes, index } = navigation.getState();
  return { headerShown: false, sceneStyle: routes[index]?.key === route.key ? undefined : VISIBILITY.hidden };
}

function Tabs() {
  const tabs = useVisibleTabs();
  const guardAccount = useAccountGuard();
  const listeners = { tabPress: guardAccount };
  const screens = tabs.map((name) => ({
    name,
    getComponent: () => componentFor(name),
    listeners: name === "Account" ? listeners : undefined,
  }));
  const screenLayout = ({ route, children }: { route: { name: string }; children: ReactElement }) => (
    <ScreenBoundary route={route.name}>{children}</ScreenBoundary>
  );
  if (isTV()) {
    return (
      <TvTabs.Navigator tabs={tabs} screenLayout={screenLayout}>
        {screens.map((screen) => (
          <TvTabs.Screen key={screen.name} {...screen} />
        ))}
      </TvTabs.Navigator>
    );
  }
  return (
    <PhoneTabs.Navigator
      screenLayout={screenLayout}
      screenOptions={tabOptions}
      tabBar={(bar) => <TabBar {...bar} />}
    >
      {screens.map((screen) => (
        <PhoneTabs.Screen key={screen.name} {...screen} />
      ))}
    </PhoneTabs.Navigator>
  );
}

const ViewerTabs = perViewer(Tabs);

/** The top-level screens: beside a side navigation on televisions, above a tab bar on phones. */
export function TabNavigator() {
  const { navigate }: { navigate: Navigate } = useGateNavigation();
  const me = useSession();
  const profile = useActiveProfile();
  usePendingAuthIntent("account", () => pressAvatar(me, profile, navigate));
  return <ViewerTabs />;
}
