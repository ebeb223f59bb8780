import { type Ref, type RefObject, useRef, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import {
  type MyStuffTabKey,
  myStuffCountLabel,
  tabOf,
  toastMessage,
  UNDO_MS,
} from "vyx-common/models/my-stuff";
import { useI18n } from "../../app/locale-provider";
import { useActiveProfile } from "../../app/session/session-provider";
import { useGoBack } from "../../nav/use-go-back";
import { useOpenTab } from "../../nav/use-open-tab";
import type { FocusView } from "../../tv/focus-target";
import { FocusRow, FocusZone, trapAlongRow } from "../../tv/focus-zone";
import { Button } from "../../ui/controls/button";
import { TopBarButton } from "../../ui/form/top-bar-button";
import { EmptyState } from "../../ui/status/empty-state";
import { ErrorState } from "../../ui/status/error-state";
import { Toast } from "../../ui/status/toast";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { typeStyle } from "../../ui/theme/type-style";
import { TvFrame } from "../../ui/tv/tv-frame";
import { LoadingCards, MyStuffCards } from "./my-stuff-cards";
import type { MyStuffState, MyStuffStore, MyStuffToast } from "./my-stuff-store";
import { MyStuffTabBar } from "./my-stuff-tab-bar";
import { pageEdge } from "./page-edge";
import { useMyStuff } from "./use-my-stuff";

const MARGIN = tokens.space[4];
const HEAD_TOP = { up: true };

function Header() {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const goBack = useGoBack();
  return (
    <FocusRow style={styles.header}>
      <TopBarButton icon="back" label={t("mystuff.back")} onPress={goBack} testID="mystuff-back" />
      <Text accessibilityRole="header" style={[typeStyle(locale, "title"), { color: c.ink }]}>
        {t("mystuff.title")}
      </Text>
    </FocusRow>
  );
}

function Empty({ tab, kids }: { tab: MyStuffTabKey; kids: boolean }) {
  const { t } = useI18n();
  const openTab = useOpenTab();
  const { title, body } = tabOf(tab).empty;
  const home = {
    label: t("mystuff.home"),
    testID: "mystuff-home",
    onPress: () => openTab("Home"),
  };
  const browse = {
    label: t("mystuff.browse"),
    testID: "mystuff-browse",
    variant: "primary",
    onPress: () => openTab("Search"),
  } as const;
  return (
    <EmptyState
      testID="mystuff-empty"
      title={t(title)}
      message={t(body)}
      action={kids ? home : browse}
      secondaryAction={kids ? undefined : home}
    />
  );
}

interface RemovalToastProps {
  toast: MyStuffToast | null;
  store: MyStuffStore;
  /** Next to the action lies another title's removal, which mustn't get focus from it. */
  focusAfter: RefObject<FocusView | null>;
}

function RemovalToast({ toast, store, focusAfter }: RemovalToastProps) {
  const { t } = useI18n();
  const isRemoval = toast?.kind === "removed";
  const undo = {
    label: t("mystuff.undo"),
    testID: "mystuff-undo",
    onPress: () => void store.undo(),
    focusAfter,
  };
  const failure = toast?.kind === "failed" ? t(toast.text, { title: toast.title }) : "";
  return (
    <Toast
      testID="mystuff-toast"
      visible={toast !== null}
      message={isRemoval ? toastMessage(toast.removal, t) : failure}
      tone={isRemoval ? undefined : "danger"}
      durationMs={UNDO_MS}
      onDismiss={store.closeToast}
      action={isRemoval && !toast.isFinal ? undo : undefined}
    />
  );
}

interface EditRowProps {
  row: MyStuffState["rows"][MyStuffTabKey];
  editing: boolean;
  doneRef: Ref<View>;
  onEdit: () => void;
  onDone: () => void;
}

function EditRow({ row, editing, doneRef, onEdit, onDone }: EditRowProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const line = [typeStyle(locale, "meta"), { color: c.muted }];
  return (
    <View style={styles.edit}>
      <FocusRow style={styles.count}>
        <Text accessibilityLiveRegion="polite" testID="mystuff-count" style={line}>
          {row ? myStuffCountLabel(row.total, locale, t) : ""}
        </Text>
        {row && editing && (
          <Button
            ref={doneRef}
            testID="mystuff-done"
            label={t("mystuff.done")}
            size="sm"
            icon="check"
            onPress={onDone}
          />
        )}
        {row && !editing && row.items.length > 0 && (
          <Button
            testID="mystuff-edit"
            label={t("mystuff.edit")}
            variant="secondary"
            size="sm"
            icon="pencil"
            onPress={onEdit}
          />
        )}
      </FocusRow>
      {editing && (
        <Text testID="mystuff-edit-hint" style={line}>
          {t("mystuff.editHint")}
        </Text>
      )}
    </View>
  );
}

function MyStuffPage({ kids }: { kids: boolean }) {
  const { c } = useTheme();
  const { t } = useI18n();
  const { top } = useSafeAreaInsets();
  const edge = pageEdge();
  const [{ rows, failed, refreshing, toast }, store] = useMyStuff();
  const [tab, setTab] = useState<MyStuffTabKey>("list");
  const [editing, setEditing] = useState(false);
  const doneButton = useRef<View>(null);
  const row = rows[tab];

  function body() {
    if (row?.items.length === 0) return <Empty tab={tab} kids={kids} />;
    if (row)
      return <MyStuffCards tab={tab} row={row} editing={editing} refreshing={refreshing} store={store} />;
    if (!failed[tab]) return <LoadingCards tab={tab} />;
    return (
      <ErrorState
        testID="mystuff-error"
        title={t("mystuff.errorTitle")}
        message={t("mystuff.errorBody")}
        onRetry={() => store.retry(tab)}
      />
    );
  }

  return (
    <View
      testID="mystuff-screen"
      style={[
        styles.screen,
        { paddingTop: top + edge.y, paddingHorizontal: edge.x - MARGIN, backgroundColor: c.ground },
      ]}
    >
      <View style={styles.screen}>
        {/* Above lie only cards that are scrolled out of sight. */}
        <FocusZone remember={false} trap={HEAD_TOP}>
          <Header />
          <MyStuffTabBar
            rows={rows}
            selected={tab}
            onSelect={(selected) => {
              setTab(selected);
              setEditing(false);
            }}
          />
          <EditRow
            row={row}
            editing={editing}
            doneRef={doneButton}
            onEdit={() => setEditing(true)}
            onDone={() => {
              setEditing(false);
              store.closeToast();
            }}
          />
        </FocusZone>
        {/* From the last card of a row, the remote control goes on to the editing. */}
        <FocusZone
          remember={false}
          trap={trapAlongRow({ start: true, end: !row?.items.length })}
          style={styles.screen}
        >
          {body()}
        </FocusZone>
        <RemovalToast toast={toast} store={store} focusAfter={doneButton} />
      </View>
    </View>
  );
}

/** Titles that the viewer saved or started, on any device. */
export function MyStuff() {
  const profile = useActiveProfile();
  return (
    <TvFrame>
      <MyStuffPage kids={profile?.kind === "kids"} />
    </TvFrame>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  header: {
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[2],
    paddingHorizontal: tokens.space[2],
  },
  edit: { gap: tokens.space[2], padding: MARGIN, paddingBottom: tokens.space[2] },
  count: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    minHeight: tokens.size.targetMin,
  },
});
