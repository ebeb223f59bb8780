import { useRoute } from "@react-navigation/native";
import { useCallback, useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { contentVersionMoved } from "vyx-common/models/app-config";
import type { TitlePage } from "vyx-common/models/content";
import { isAbortError } from "vyx-common/models/service";
import { myListButton } from "vyx-common/models/title";
import { useConfigLoaded, useContentVersion } from "../../../app/config/config-provider";
import { useI18n } from "../../../app/locale-provider";
import { useGoBack } from "../../../nav/use-go-back";
import { useOpenTab } from "../../../nav/use-open-tab";
import { share } from "../../../platform/links";
import { EmptyState } from "../../../ui/status/empty-state";
import { ErrorState } from "../../../ui/status/error-state";
import { Toast } from "../../../ui/status/toast";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { modernHeroHeight } from "../../home";
import { shareMessage, shareUrl } from "../app-title";
import type { TitlePlan, TitleStore } from "../title-store";
import { useOpenTarget } from "../use-open-target";
import { useTitle } from "../use-title";
import { useTitleList } from "../use-title-list";
import { OverlayBar } from "./overlay-bar";
import { SeasonSheet } from "./season-sheet";
import { TitleContent } from "./title-content";
import { TitleSkeleton } from "./title-skeleton";

const PLAN: TitlePlan = { firstSeason: false, related: true, keepsSeason: true };

/** Clears the bar that floats over the page. */
const NOTICE_TOP = 160;

interface Notice {
  text: string;
  failed?: boolean;
}

/** Reads the page again when the service has newer content. */
function useNewContent(title: TitleStore) {
  const version = useContentVersion();
  const isLoaded = useConfigLoaded();
  const seen = useRef<number>(undefined);
  useEffect(() => {
    if (!isLoaded) return;
    if (contentVersionMoved(seen.current, version)) title.reload();
    seen.current = version;
  }, [title, isLoaded, version]);
}

function Unavailable({ onHome }: { onHome(): void }) {
  const { t } = useI18n();
  return (
    <View style={styles.notice}>
      <EmptyState
        testID="title-unavailable"
        title={t("title.unavailable")}
        message={t("title.unavailableHint")}
        action={{ label: t("title.backHome"), onPress: onHome }}
      />
    </View>
  );
}

function useShare(page: TitlePage | undefined, onFailed: (text: string) => void) {
  const { t } = useI18n();
  return async () => {
    if (!page) return;
    try {
      await share({ title: page.name, message: shareMessage(page, t), url: shareUrl(page.id) });
    } catch (error) {
      // Browsers report a viewer who changed their mind.
      if (!isAbortError(error)) onFailed(t("title.shareFailed"));
    }
  };
}

function TitleOf({ titleId }: { titleId: string }) {
  const { c, height } = useTheme();
  const { t } = useI18n();
  const { top } = useSafeAreaInsets();
  const [state, title] = useTitle(titleId, PLAN);
  const open = useOpenTarget();
  useNewContent(title);

  const [isPicking, setIsPicking] = useState(false);
  const [isScrolled, setIsScrolled] = useState(false);
  const [notice, setNotice] = useState<Notice>();
  const clearNotice = useCallback(() => setNotice(undefined), []);

  const page = state.page.status === "ready" ? state.page.page : undefined;
  const list = useTitleList(titleId, page);
  const onShare = useShare(page, (text) => setNotice({ text, failed: true }));

  const openTab = useOpenTab();
  const goBack = useGoBack();

  const heroHeight = modernHeroHeight(height, SIZES.modernHero);
  return (
    <View testID="title-page" style={[styles.page, { backgroundColor: c.ground }]}>
      {state.page.status === "loading" && <TitleSkeleton />}
      {state.page.status === "unavailable" && <Unavailable onHome={() => openTab("Home")} />}
      {state.page.status === "error" && (
        <View style={styles.notice}>
          <ErrorState testID="title-error" onRetry={title.retry} />
        </View>
      )}
      {page && (
        <TitleContent
          page={page}
          state={state}
          title={title}
          heroHeight={heroHeight}
          onScrolled={(offset) => setIsScrolled(offset > heroHeight - top)}
          onPickSeason={() => setIsPicking(true)}
          onOpen={open}
        />
      )}
      {(isScrolled || !page) && (
        <View
          pointerEvents="none"
          testID="title-status-strip"
          style={[styles.strip, { height: top, backgroundColor: c.ground }]}
        />
      )}
      <OverlayBar
        onBack={goBack}
        onShare={() => void onShare()}
        shareLabel={page && t("title.share", { name: page.name })}
        list={
          page && {
            on: list.on,
            label: myListButton(page, list.on, t).action,
            onPress: () => setNotice({ text: list.toggle() }),
          }
        }
      />
      {page && (
        <SeasonSheet
          visible={isPicking}
          seasons={page.seasons}
          selected={state.chosen}
          onPick={title.choose}
          onClose={() => setIsPicking(false)}
        />
      )}
      <Toast
        message={notice?.text ?? ""}
        visible={notice !== undefined}
        onDismiss={clearNotice}
        tone={notice?.failed ? "danger" : undefined}
      />
    </View>
  );
}

/** The phone's page of one film or series. */
export function Title() {
  const { params } = useRoute();
  const { titleId } = params as { titleId: string };
  return <TitleOf key={titleId} titleId={titleId} />;
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  notice: { paddingTop: NOTICE_TOP },
  strip: { position: "absolute", top: 0, start: 0, end: 0 },
});
