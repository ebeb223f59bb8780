import {
  createNavigatorFactory,
  type DefaultNavigatorOptions,
  type NavigationProp,
  type ParamListBase,
  type TabActionHelpers,
  type TabNavigationState,
  TabRouter,
  type TabRouterOptions,
  useFocusEffect,
  useNavigationBuilder,
} from "@react-navigation/native";
import { useCallback, useEffect, useMemo, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { requestFocus } from "../tv/focus-request";
import { FocusZone } from "../tv/focus-zone";
import { TvOfflineIndicator } from "../ui/status/tv-offline-indicator";
import { useTheme } from "../ui/theme/theme";
import { createLeaveRail } from "./leave-rail";
import { sideNavItems } from "./side-nav-items";
import { sideNavLayout, tabShift } from "./side-nav-layout";
import { createTabFocus } from "./tab-focus";
import { TabInitialFocusContext } from "./tab-initial-focus";
import { sideNavItem, TvSideNav, type TvSideNavProps } from "./tv-side-nav";

type TvTabsEvents = { tabPress: { data: undefined; canPreventDefault: true } };

type TvTabsProps = DefaultNavigatorOptions<
  ParamListBase,
  string | undefined,
  TabNavigationState<ParamListBase>,
  object,
  TvTabsEvents,
  NavigationProp<ParamListBase>
> &
  TabRouterOptions & { tabs: readonly string[] };

/** Shades the page while the side navigation is open, without re-rendering either. */
function ShadingSideNav(props: Omit<TvSideNavProps, "onOpenChange">) {
  const { c } = useTheme();
  const [open, setOpen] = useState(false);
  const sideNav = useMemo(() => <TvSideNav {...props} onOpenChange={setOpen} />, [props]);
  return (
    <>
      {open && (
        <View
          testID="tv-side-nav-scrim"
          pointerEvents="none"
          style={[styles.scrim, { backgroundColor: c.scrim }]}
        />
      )}
      {sideNav}
    </>
  );
}

/** Tabs beside a side navigation. A tab is mounted when it is first shown, and stays. */
function TvTabsNavigator({ tabs, ...props }: TvTabsProps) {
  const { state, descriptors, navigation, NavigationContent } = useNavigationBuilder<
    TabNavigationState<ParamListBase>,
    TabRouterOptions,
    TabActionHelpers<ParamListBase>,
    object,
    TvTabsEvents
  >(TabRouter, props);
  const { c, width } = useTheme();
  const layout = useMemo(() => sideNavLayout({ width }), [width]);
  const items = useMemo(() => sideNavItems(tabs), [tabs]);
  const [focus] = useState(createTabFocus);
  const current = state.routes[state.index] ?? state.routes[0];
  const currentKey = current?.key ?? "";

  const [mounted, setMounted] = useState<readonly string[]>([currentKey]);
  if (!mounted.includes(currentKey)) setMounted([...mounted, currentKey]);

  useEffect(() => focus.stop, [focus]);

  // Back and links lead to another tab past the side navigation. It has focus while the tab has nothing to take it.
  const enteredKey = useRef(currentKey);
  useFocusEffect(
    useCallback(() => {
      if (enteredKey.current === currentKey) return;
      const entering = createLeaveRail({
        isOutside: () => !focus.hasFocus(currentKey),
        handOff: focus.handOff,
        onFailed: () => void requestFocus(sideNavItem()),
      });
      enteredKey.current = currentKey;
      entering.start(currentKey);
      return entering.cancel;
    }, [currentKey, focus]),
  );

  const routeOf = (tab: string) => state.routes.find(({ name }) => name === tab);

  function select(tab: string) {
    const route = routeOf(tab);
    if (!route) return;
    const { defaultPrevented } = navigation.emit({
      type: "tabPress",
      target: route.key,
      canPreventDefault: true,
    });
    if (!defaultPrevented && route.key !== currentKey) navigation.navigate(route.name);
  }

  function leave(tab: string, lastFailed = false): boolean {
    const route = routeOf(tab);
    return route !== undefined && focus.handOff(route.key, lastFailed);
  }

  return (
    <NavigationContent>
      <View testID="tv-tabs" style={[styles.page, { backgroundColor: c.ground }]}>
        <FocusZone
          testID="tv-tab-content"
          // Each tab remembers its own focus: Android would send it back to a control of a hidden one.
          remember={false}
          // Down from the last row that is there doesn't lead to the side navigation.
          trap={VERTICAL}
          style={[styles.content, { start: layout.collapsed }]}
        >
          <View style={styles.fill}>
            {state.routes
              .filter(({ key }) => mounted.includes(key))
              .map(({ key, name }) => (
                // A device leaves out views that only lay out: this one would be put back to hide the tab.
                <View key={key} collapsable={false} style={[styles.tab, key !== currentKey && styles.hidden]}>
                  <FocusZone {...focus.eventsOf(key)} style={styles.fill}>
                    <View style={[styles.screen, { start: tabShift(name, layout) }]}>
                      <TabInitialFocusContext value={focus.registerFor(key)}>
                        {descriptors[key]?.render()}
                      </TabInitialFocusContext>
                    </View>
                  </FocusZone>
                </View>
              ))}
            <TvOfflineIndicator />
          </View>
        </FocusZone>
        <ShadingSideNav
          items={items}
          current={current?.name ?? ""}
          layout={layout}
          contentHadFocus={() => focus.hasEntered(currentKey)}
          onContentFocus={focus.onNote}
          onSelect={select}
          onLeave={leave}
          onExit={() => focus.resumeIn(currentKey)}
        />
      </View>
    </NavigationContent>
  );
}

const VERTICAL = { up: true, down: true };

export const createTvTabNavigator = createNavigatorFactory(TvTabsNavigator);

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { position: "absolute", top: 0, bottom: 0, end: 0, overflow: "visible" },
  fill: { flex: 1 },
  tab: StyleSheet.absoluteFill,
  screen: { position: "absolute", top: 0, bottom: 0, end: 0 },
  hidden: { display: "none" },
  scrim: { ...StyleSheet.absoluteFill, zIndex: 2 },
});
