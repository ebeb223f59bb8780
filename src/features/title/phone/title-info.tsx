import { StyleSheet, Text, View } from "react-native";
import type { TitlePage } from "vyx-common/models/content";
import type { NavTarget } from "vyx-common/models/navigation";
import { languagesLine, metaLine } from "vyx-common/models/title";
import { useToggles } from "../../../app/config/config-provider";
import { useI18n } from "../../../app/locale-provider";
import { Badge } from "../../../ui/controls/badge";
import { Button } from "../../../ui/controls/button";
import { ProgressBar } from "../../../ui/controls/progress-bar";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import type { PrimaryAction } from "../app-title";
import { ActionTile } from "./action-tile";

interface TitleInfoProps {
  page: TitlePage;
  primary: PrimaryAction;
  onOpen(target: NavTarget): void;
}

function Progress({ percent, left }: NonNullable<PrimaryAction["progress"]>) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <View style={styles.row}>
      <View style={styles.bar}>
        <ProgressBar percent={percent} label={left} />
      </View>
      <Text style={[typeStyle(locale, "meta"), { color: c.muted }]}>{left}</Text>
    </View>
  );
}

export function TitleInfo({ page, primary, onOpen }: TitleInfoProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { startOver: mayRestart } = useToggles();
  const { target, progress, startOver } = primary;
  const languages = languagesLine(page, locale, t);
  const synopsis = page.synopsis?.trim();
  return (
    <View style={styles.info}>
      <View style={styles.row}>
        {page.rating && (
          <Badge
            variant="rating"
            label={page.rating}
            accessibilityLabel={t("title.ratingValue", { rating: page.rating })}
            testID="title-rating"
          />
        )}
        <Text numberOfLines={1} style={[typeStyle(locale, "meta"), styles.meta, { color: c.muted }]}>
          {metaLine(page, locale, t)}
        </Text>
      </View>
      {languages && <Text style={[typeStyle(locale, "caption"), { color: c.muted }]}>{languages}</Text>}
      {synopsis && <Text style={[typeStyle(locale, "body"), { color: c.muted }]}>{synopsis}</Text>}
      <Button icon="play" label={primary.label} onPress={() => onOpen(target)} testID="title-primary" />
      {progress && <Progress {...progress} />}
      {mayRestart && startOver && (
        <ActionTile
          icon="play"
          label={t("title.startOver")}
          onPress={() => onOpen(startOver)}
          testID="title-start-over"
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  info: { gap: tokens.space[3], paddingHorizontal: tokens.space[4] },
  row: { flexDirection: "row", alignItems: "center", gap: tokens.space[2] },
  meta: { flexShrink: 1 },
  bar: { flex: 1 },
});
