/*
 * Turns the route's titleId into the television page of that title, or into what is shown in its
 * place. The title is read through a store, and the status of its page picks the view: an empty
 * busy view, a notice with one button, or the full page. Both notices share a layout and differ in
 * their texts and in what the button does.
 */
import { useRoute } from "@react-navigation/native";
import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { useOpenTab } from "../../../nav/use-open-tab";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { useTryAgain } from "../../../ui/status/use-try-again";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { TvButton } from "../../../ui/tv/tv-button";
import type { TitlePlan } from "../title-store";
import { useTitle } from "../use-title";
import { TvTitlePage } from "./tv-title-page";

/**
 * Handed to the store when it is created, so it is fixed for the life of a page. The first season
 * is asked for because the page's layout draws on it; related titles are not, as the page shows
 * none.
 */
const PLAN: TitlePlan = { firstSeason: true, related: false, keepsSeason: false };

interface NoticeProps {
  testID: string;
  title: string;
  hint?: string;
  action: { target: "backHome" | "retry"; label: string; onPress(): void };
}

/**
 * The button is the notice's one control and takes focus on mounting, since a remote has nothing
 * else here to start from.
 */
function Notice({ testID, title, hint, action }: NoticeProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const { type } = useTvType();
  return (
    <View testID={testID} style={styles.notice}>
      <Text accessibilityRole="header" style={[type("tv_heading"), { color: c.ink }]}>
        {title}
      </Text>
      {hint && <Text style={[type("tv_body"), { color: c.muted }]}>{hint}</Text>}
      <TvButton
        autoFocus
        target={TV_SCREENS.TvTitle.target(action.target)}
        label={action.label}
        lang={locale}
        onPress={action.onPress}
      />
    </View>
  );
}

function TvTitleOf({ titleId }: { titleId: string }) {
  const { t } = useI18n();
  const openTab = useOpenTab();
  const [state, title] = useTitle(titleId, PLAN);
  const tryAgain = useTryAgain(title.retry);
  // The status can change while the page is open, for instance to "unavailable" when the title
  // becomes blocked for the profile. The ready page is then unmounted, and its notice and open
  // track sheet are lost with it.
  switch (state.page.status) {
    case "loading":
      return <View testID="tv-title-loading" accessibilityState={{ busy: true }} />;
    case "unavailable":
      return (
        <Notice
          testID="tv-title-unavailable"
          title={t("title.unavailable")}
          hint={t("title.unavailableHint")}
          action={{
            target: "backHome",
            label: t("title.backHome"),
            onPress: () => openTab("Home"),
          }}
        />
      );
    // The spread supplies the label and the press handler for the retry, so this notice needs no
    // texts of its own beyond the title.
    case "error":
      return (
        <Notice
          testID="tv-title-error"
          title={t("common.loadError")}
          action={{ target: "retry", ...tryAgain }}
        />
      );
    case "ready":
      return <TvTitlePage page={state.page.page} state={state} title={title} />;
  }
}

/** The television's page of one film or series. */
export function TvTitle() {
  // The id is also the key below: useTitle creates its store once per mount, so without a remount
  // a changed id would go on showing the title before it.
  const { titleId } = useRoute().params as { titleId: string };
  return <TvTitleOf key={titleId} titleId={titleId} />;
}

const styles = StyleSheet.create({
  notice: {
    flex: 1,
    alignItems: "flex-start",
    justifyContent: "center",
    gap: tokens.space[6],
    paddingHorizontal: tokens.space[24],
  },
});
