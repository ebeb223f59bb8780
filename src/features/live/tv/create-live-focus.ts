import type { Unsubscribe } from "vyx-common/models/ports";
import type { RemoteAction } from "vyx-common/tv";
import { sideNavItem, sideNavOpen } from "../../../nav/tv-side-nav";
import { setNextFocus } from "../../../platform/view/next-focus";
import { type FocusLinkProps, focusLinks } from "../../../tv/focus-links";
import type { FocusTargetProps } from "../../../tv/focus-order";
import type { FocusView } from "../../../tv/focus-target";
import { createInitialFocus } from "../../../tv/initial-focus";
import { layoutDirection } from "../../../tv/reading-direction";
import { isKeyDown, remoteKeyCount } from "../../../tv/remote";
import { TV_SCREENS } from "../../../tv/screens";
import { type LiveFocusModel, liveFocusModel } from "./live-focus-model";
import {
  type LiveFocusState,
  liveInitialFocus,
  moveLiveFocus,
  type NotedFocus,
  noteFocus,
  readFocus,
} from "./live-focus-moves";
import { type LiveFocusTarget, liveFocusIndex, liveFocusKey } from "./live-focus-target";

export type SetView = (view: FocusView | null) => void;

/** The same for a control for as long as the screen is mounted. */
export interface FocusBinding {
  target: FocusTargetProps;
  ref: SetView;
  onFocus(): void;
}

const NO_LINKS: FocusLinkProps = {};

const NOTHING_YET = liveFocusModel({
  watch: false,
  startOver: false,
  channels: 0,
  chips: [],
  guideFailed: false,
  rows: [],
  now: 0,
  reminders: 0,
});

const sameLinks = (one: FocusLinkProps, other: FocusLinkProps) =>
  one.nextFocusUp === other.nextFocusUp &&
  one.nextFocusDown === other.nextFocusDown &&
  one.nextFocusLeft === other.nextFocusLeft &&
  one.nextFocusRight === other.nextFocusRight;

const rowOf = (focus: LiveFocusTarget) => ("row" in focus ? focus.row : focus.target);

interface LiveFocusOptions {
  /** A control took focus. */
  onFocus(target: LiveFocusTarget): void;
  /** Focus has left the control that it began with. */
  onMoved(): void;
}

/** Follows focus over the Live screen, and links the focused control to those that the direction keys lead to. */
export function createLiveFocus({ onFocus, onMoved }: LiveFocusOptions) {
  const views = new Map<string, FocusView>();
  const bindings = new Map<string, FocusBinding>();
  const listeners = new Map<string, () => void>();
  let guard = createInitialFocus(remoteKeyCount);
  let model: LiveFocusModel = NOTHING_YET;
  let initialKey: string | undefined;
  let noted: NotedFocus | undefined;
  let links: { key: string; props: FocusLinkProps } | undefined;
  let hasMoved = false;
  let isWaiting = false;
  /** Focus came from the same row. */
  let isAlongRow = false;

  const state = (): LiveFocusState | undefined => noted && readFocus(model, noted);

  /** Focus waits where it is for a control that is still to be mounted. */
  function linksOf(from: LiveFocusState): FocusLinkProps {
    isWaiting = false;
    const own = views.get(liveFocusKey(from.focus));
    const direction = layoutDirection();
    const towards = (action: RemoteAction) => {
      const next = moveLiveFocus(model, from, action, direction);
      // Opened, the side navigation reaches over the first controls, and the platform would find none there.
      // A key that is still held from the way along the row ends there.
      if (next === "nav") return isAlongRow && isKeyDown() ? own : sideNavItem();
      const view = next && views.get(liveFocusKey(next.focus));
      isWaiting ||= next !== undefined && !view;
      return view ?? own;
    };
    return focusLinks({
      up: towards("focusUp"),
      down: towards("focusDown"),
      left: towards("focusLeft"),
      right: towards("focusRight"),
    });
  }

  /** Takes focus from the focused control once that goes away: the next one below, or else above. */
  const heir = {
    get current(): FocusView | null {
      const from = state();
      const towards = (action: RemoteAction) => from && moveLiveFocus(model, from, action, layoutDirection());
      const next = towards("focusDown") ?? towards("focusUp");
      return (next && next !== "nav" && views.get(liveFocusKey(next.focus))) || null;
    },
  };

  function changeLinks(key: string, props: FocusLinkProps) {
    const view = views.get(key);
    if (view && !setNextFocus(view, props)) listeners.get(key)?.();
  }

  function relink() {
    const from = state();
    if (!from) return;
    const key = liveFocusKey(from.focus);
    const props = linksOf(from);
    const before = links;
    if (before?.key === key && sameLinks(before.props, props)) return;
    links = { key, props };
    if (before && before.key !== key) changeLinks(before.key, NO_LINKS);
    changeLinks(key, props);
  }

  function focused(target: LiveFocusTarget) {
    const key = liveFocusKey(target);
    const before = state()?.focus;
    isAlongRow = before !== undefined && rowOf(before) === rowOf(target);
    noted = noteFocus(model, noted, target);
    if (key === initialKey) guard.focused(key);
    else if (!hasMoved) {
      hasMoved = true;
      onMoved();
    }
    onFocus(target);
    relink();
  }

  function bind(target: LiveFocusTarget, key: string): FocusBinding {
    return {
      target: { testID: TV_SCREENS.TvLive.testID(target.target, liveFocusIndex(target)) },
      ref(view) {
        if (view) views.set(key, view);
        else views.delete(key);
      },
      onFocus: () => focused(target),
    };
  }

  return {
    guard: () => guard,
    state,
    heir,
    model: () => model,
    viewOf: (target: LiveFocusTarget | undefined) => (target && views.get(liveFocusKey(target))) ?? null,
    sync(next: LiveFocusModel) {
      const hasRecovered = model.guideRetry && !next.guideRetry;
      // "Try again" goes away: whoever has waited there begins anew.
      if (hasRecovered && state()?.focus.target === "guideRetry" && !sideNavOpen()) {
        guard = createInitialFocus(remoteKeyCount);
      }
      model = next;
      const initial = liveInitialFocus(next);
      initialKey = initial && liveFocusKey(initial);
      relink();
    },
    /** Call it after controls were mounted or unmounted, and when a key is let go. */
    relink,
    /** Whether a key may lead to a control that isn't mounted yet. */
    isWaiting: () => isWaiting,
    bindingOf(target: LiveFocusTarget): FocusBinding {
      const key = liveFocusKey(target);
      const binding = bindings.get(key) ?? bind(target, key);
      bindings.set(key, binding);
      return binding;
    },
    linksAt: (key: string): FocusLinkProps => (links?.key === key ? links.props : NO_LINKS),
    onLinks(key: string, listener: () => void): Unsubscribe {
      listeners.set(key, listener);
      return () => {
        if (listeners.get(key) === listener) listeners.delete(key);
      };
    },
  };
}

export type LiveFocus = ReturnType<typeof createLiveFocus>;
