/*
 * Publishes startup timings as one line of text for tests to read. The text is rebuilt from the
 * startup store on each of its changes, and stays null until the interactive time is known. The
 * marker is shown only in the local environment.
 */
import { useSyncExternalStore } from "react";
import { StyleSheet, Text } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { CLEAR_INK } from "../../ui/theme/colour";
import { typeStyle } from "../../ui/theme/type-style";
import { appEnv } from "../environment";
import {
  contentStartupRecord,
  interactiveAfterMs,
  interactiveAfterRenderMs,
  launchMountAfterMs,
  onStartupChange,
} from "../startup";

/** Laid out and found by tests, but not seen. */
export const STARTUP_MARKER_HIDDEN = {
  position: "absolute",
  start: 0,
  color: CLEAR_INK,
  textShadowColor: CLEAR_INK,
  borderWidth: 0,
  opacity: 1,
} as const;

export const markersShown = (): boolean => appEnv().name === "local";

/**
 * Fields are separated by single spaces and read by position. A missing time leaves an empty
 * field, so 1200, nothing and 250 give "1200", two spaces, then "250 release". The content fields
 * are appended only when there is a content record.
 */
export function startupMarkerText(interactiveMs: number, debug = false): string {
  const content = contentStartupRecord();
  return [
    interactiveMs,
    interactiveAfterRenderMs() ?? "",
    launchMountAfterMs() ?? "",
    debug ? "debug" : "release",
    ...(content ? [content.outcome, content.waitedMs, content.doneAfterMs] : []),
  ].join(" ");
}

function markerText(): string | null {
  const interactiveMs = interactiveAfterMs();
  return interactiveMs === undefined ? null : startupMarkerText(interactiveMs);
}

/** Shows tests how long the start took. */
export function StartupMarker() {
  const { top } = useSafeAreaInsets();
  // The snapshot is a string, so a startup change that leaves the text the same causes no new
  // render.
  const text = useSyncExternalStore(onStartupChange, markerText);
  if (text === null || !markersShown()) return null;
  return (
    <Text testID="startup-ms" style={[styles.marker, { top }]}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  marker: { ...typeStyle("en", "caption"), ...STARTUP_MARKER_HIDDEN, pointerEvents: "none" },
});
