import { StyleSheet, Text, View } from "react-native";
import { matchCard, type StageMatch } from "vyx-common/models/matches";
import { useI18n } from "../../app/locale-provider";
import { useGateNavigation } from "../../app/session/sign-in-gates";
import { Badge } from "../../ui/controls/badge";
import { PressArea } from "../../ui/controls/press-area";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { fontFor, TIGHT, typeStyle } from "../../ui/theme/type-style";
import { Num } from "./num";
import { Team } from "./team";

const { radius, space } = tokens;

/** A match among others of its stage. Not in use: no screen lists them yet, and the fixtures are `MatchRow`s. */
export function MatchCard({ match }: { match: StageMatch }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { navigate } = useGateNavigation();
  const { place, when, middle, action, label } = matchCard(match, locale, t);
  const caption = [typeStyle(locale, "caption"), { color: c.muted }];
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={() => navigate("Watch", { matchId: match.id })}
      style={[styles.card, { backgroundColor: c.surface }]}
    >
      <View style={styles.line}>
        {place === undefined ? (
          <Badge variant="live" label={t("match.live")} />
        ) : (
          <Text numberOfLines={1} style={[caption, styles.place]}>
            {place}
          </Text>
        )}
        <Text style={caption}>{when}</Text>
      </View>
      <View style={styles.line}>
        <Team team={match.home} color={c.ink} />
        <Num {...TIGHT} style={[styles.middle, { color: c.ink }]}>
          {middle}
        </Num>
        <Team team={match.away} color={c.ink} />
      </View>
      <Text style={[typeStyle(locale, "badge"), styles.action, { color: c.brand }]}>{action}</Text>
    </PressArea>
  );
}

const styles = StyleSheet.create({
  card: { width: 220, gap: space[2], padding: space[3], borderRadius: radius.lg },
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: space[2] },
  place: { flexShrink: 1 },
  middle: { fontFamily: fontFor("en", 700), fontSize: 16 },
  action: { textAlign: "center" },
});
