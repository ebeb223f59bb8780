import { memo, useEffect, useRef, useState, useSyncExternalStore } from "react";
import { StyleSheet, View } from "react-native";
import { brand } from "vyx-common/brand/pandovira";
import type { Unsubscribe } from "vyx-common/models/ports";
import type { RemoteAction } from "vyx-common/tv";
import { useI18n } from "../app/locale-provider";
import { timers } from "../platform/timers";
import { useFocusNodes } from "../tv/focus-nodes";
import { requestFocus, requestFocusUntil } from "../tv/focus-request";
import type { FocusTarget } from "../tv/focus-target";
import { FocusZone } from "../tv/focus-zone";
import { isRtl, layoutDirection } from "../tv/reading-direction";
import { useRemoteAction } from "../tv/use-remote-action";
import { BrandMark } from "../ui/brand/brand-mark";
import { Wordmark } from "../ui/brand/wordmark";
import { HIDDEN_FROM_READERS } from "../ui/theme/accessibility";
import { useTheme } from "../ui/theme/theme";
import { tokens } from "../ui/theme/tokens";
import { createLeaveRail } from "./leave-rail";
import { navBackStep, navFocusAfterBlur } from "./side-nav-focus";
import { NavItem } from "./side-nav-item";
import { navItemOfTab, type SideNavItem } from "./side-nav-items";
import type { SideNavLayout } from "./side-nav-layout";

/** Focus that moves on between items leaves none of them focused for a moment. */
const CLOSE_DELAY_MS = 60;
/** How long the items take no focus at most, so that the engine has to move it away. */
export const LEAVE_MS = 1000;
/** How long the first focus is left to content that may still be loading. */
const FIRST_FOCUS_MS = 3000;

let currentItem: FocusTarget = null;
let isOpen = false;

/** The current tab's item, for links that lead to it. */
export const sideNavItem = (): FocusTarget => currentItem;

/** Puts focus on the current tab's item. */
export const focusSideNav = (): boolean => !isOpen && requestFocus(currentItem);

/** Whether an item of the side navigation has focus. */
export const sideNavOpen = (): boolean => isOpen;

export interface TvSideNavProps {
  items: readonly SideNavItem[];
  /** The current tab. */
  current: string;
  layout: SideNavLayout;
  /** Whether focus has ever been in the current tab's content. */
  contentHadFocus(): boolean;
  /** Subscribes to focus reaching a control of the content. */
  onContentFocus(listener: () => void): Unsubscribe;
  onSelect(tab: string): void;
  onOpenChange(open: boolean): void;
  /** Hands focus to the content of a tab; false when there is nothing to hand it to. */
  onLeave(tab: string, lastFailed?: boolean): boolean;
  /** Back leads out of the application. */
  onExit(): void;
}

const Mark = memo(BrandMark);

function Logo({ layout, open }: { layout: SideNavLayout; open: boolean }) {
  const { locale } = useI18n();
  const size = { fontSize: layout.wordmark, lineHeight: Math.round(layout.wordmark * 1.2) };
  return (
    <View style={[styles.logo, { height: layout.logo, gap: layout.gap, marginBottom: layout.logoGap }]}>
      <Mark size={layout.logo} label={brand.name[locale]} />
      {open && (
        <Wordmark {...HIDDEN_FROM_READERS} numberOfLines={1} testID="tv-side-nav-wordmark" style={size} />
      )}
    </View>
  );
}

/** The items take no focus before the content: that of a closed screen would open them until the content is there. */
function useFirstFocusLeft({ current, contentHadFocus, onContentFocus }: TvSideNavProps): boolean {
  const hadFocus = useSyncExternalStore(onContentFocus, contentHadFocus);
  const [endedIn, setEndedIn] = useState<string>();
  const isLeft = !hadFocus && endedIn !== current;
  useEffect(
    () => (isLeft ? timers.after(FIRST_FOCUS_MS, () => setEndedIn(current)) : undefined),
    [isLeft, current],
  );
  useRemoteAction(() => {
    setEndedIn(current);
    return false;
  }, isLeft);
  return isLeft;
}

/** The tabs at the screen's start edge: icons, with names while one of them has focus. */
export function TvSideNav(props: TvSideNavProps) {
  const { items, current, layout, onContentFocus, onSelect, onOpenChange, onLeave, onExit } = props;
  const { c } = useTheme();
  const { t } = useI18n();
  const [openItem, setOpenItem] = useState<number | null>(null);
  const [locked, setLocked] = useState(false);
  const isFirstFocusLeft = useFirstFocusLeft(props);
  const open = openItem !== null;

  const focusedIndex = useRef<number | null>(null);
  const closing = useRef<Unsubscribe>(() => {});
  const unlocking = useRef<Unsubscribe>(() => {});
  const nodes = useFocusNodes();
  const ownItem = navItemOfTab(items, current);
  const currentView = nodes.node(ownItem?.id ?? "");
  const handOff = useRef(onLeave);
  useEffect(() => {
    handOff.current = onLeave;
  });

  const [leaving] = useState(() =>
    createLeaveRail({
      isOutside: () => focusedIndex.current !== null,
      handOff: (tab, lastFailed) => handOff.current(tab, lastFailed),
      onFailed() {
        setLocked(true);
        unlocking.current();
        unlocking.current = timers.after(LEAVE_MS, () => setLocked(false));
      },
    }),
  );

  useEffect(() => (locked ? onContentFocus(() => setLocked(false)) : undefined), [locked, onContentFocus]);
  useEffect(() => onOpenChange(open), [open, onOpenChange]);

  // Android gives focus to the first item that may have it again, if nothing else has it.
  const takesFocus = !locked && (open || !isFirstFocusLeft);
  const currentIndex = ownItem?.index;
  useEffect(() => {
    const isInPlace = () => focusedIndex.current === null || focusedIndex.current === currentIndex;
    return takesFocus ? requestFocusUntil(currentView, isInPlace) : undefined;
  }, [takesFocus, currentView, currentIndex]);

  useEffect(
    () => () => {
      closing.current();
      unlocking.current();
      leaving.cancel();
      isOpen = false;
    },
    [leaving],
  );

  useEffect(() => {
    currentItem = currentView;
    return () => {
      if (currentItem === currentView) currentItem = null;
    };
  }, [currentView]);

  const noteFocus = (index: number | null) => {
    focusedIndex.current = index;
    isOpen = index !== null;
  };

  function focused(index: number) {
    noteFocus(index);
    closing.current();
    setOpenItem(index);
  }

  function blurred(index: number) {
    noteFocus(navFocusAfterBlur(focusedIndex.current, index));
    closing.current();
    closing.current = timers.after(CLOSE_DELAY_MS, () =>
      setOpenItem((item) => (item === index ? null : item)),
    );
  }

  useRemoteAction((action: RemoteAction) => {
    if (focusedIndex.current === null) return false;
    if (action === (isRtl(layoutDirection()) ? "focusLeft" : "focusRight")) {
      leaving.start(current);
      return false;
    }
    if (action !== "back") return false;
    const isExit = navBackStep(current) === "leave";
    if (isExit) onExit();
    // The content may have loaded since it had nothing to take focus.
    if (isExit || (leaving.isStuck() && !onLeave(current))) return false;
    leaving.start(current);
    return true;
  }, open);

  const shadow = tokens.shadow.dialog.dark;
  const frame = {
    width: open ? layout.expanded : layout.collapsed,
    paddingVertical: layout.padBlock,
    paddingStart: layout.padStart,
    paddingEnd: layout.padEnd,
    backgroundColor: open ? c.surface : c.ground,
  };
  const raised = open && {
    shadowColor: shadow.color,
    shadowOffset: { width: shadow.offsetX, height: shadow.offsetY },
    shadowRadius: shadow.blur,
    shadowOpacity: 1,
    elevation: shadow.offsetY,
  };
  return (
    <View testID="tv-side-nav" style={[styles.rail, frame, raised]}>
      <Logo layout={layout} open={open} />
      <FocusZone
        accessibilityRole="tablist"
        accessibilityLabel={t("nav.main")}
        remember={false}
        destinations={[currentView]}
        style={[styles.items, { gap: layout.gap }]}
      >
        {items.map((item) => (
          <NavItem
            key={item.id}
            ref={nodes.ref(item.id)}
            item={item}
            layout={layout}
            focused={openItem === item.index}
            current={item.tab === current}
            open={open}
            focusable={takesFocus}
            onFocus={() => focused(item.index)}
            onBlur={() => blurred(item.index)}
            onPress={() => {
              onSelect(item.tab);
              leaving.start(item.tab);
            }}
          />
        ))}
      </FocusZone>
    </View>
  );
}

const styles = StyleSheet.create({
  rail: { position: "absolute", top: 0, bottom: 0, start: 0, zIndex: 3 },
  logo: { flexDirection: "row", alignItems: "center" },
  items: { flex: 1, alignItems: "stretch" },
});
