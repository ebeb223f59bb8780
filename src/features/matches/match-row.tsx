/*
 * Draws one match as a pressable card: the status and the action on one line, the two teams around
 * the middle text on the next, and the place below. matchRow turns the match, the locale and the
 * translator into finished texts, so what is left here is colours and layout. A live match changes
 * the whole palette, and what a press does is left to the caller.
 */
import { StyleSheet, Text, View } from "react-native";
import { matchRow } from "vyx-common/models/matches";
import type { MatchItem } from "vyx-common/models/service";
import { useI18n } from "../../app/locale-provider";
import { Badge } from "../../ui/controls/badge";
import { PressArea } from "../../ui/controls/press-area";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { fontFor, TIGHT, typeStyle } from "../../ui/theme/type-style";
import { Num } from "./num";
import { Team } from "./team";

const { radius, space } = tokens;

interface RowProps {
  match: MatchItem;
  onPress: () => void;
}

/** One match of the day. */
export function Row({ match, onPress }: RowProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  // The screen reader's label for the whole row comes from the same call as the visible texts, so
  // they all describe the same state of the match. Without a clock, nothing is drawn under the
  // middle text.
  const { isLive, status, middle, clock, place, action, label } = matchRow(match, locale, t);
  const ink = isLive ? c.onLive : c.ink;
  // The two colours differ just on rows that aren't live, where the status and the place are
  // muted. On a live row both become c.onLive, to go with the c.live background.
  const quiet = isLive ? c.onLive : c.muted;
  const caption = typeStyle(locale, "caption");
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      ringColor={isLive ? c.ink : undefined}
      style={({ pressed }) => [
        styles.row,
        { backgroundColor: isLive ? c.live : c.surface, opacity: pressed ? 0.85 : 1 },
      ]}
    >
      <View style={styles.line}>
        {isLive ? (
          <Badge variant="live" label={status} />
        ) : (
          <Num style={[caption, { color: quiet }]}>{status}</Num>
        )}
        <View style={[styles.action, { backgroundColor: isLive ? c.brand : c.raised }]}>
          <Text style={[typeStyle(locale, "badge"), { color: isLive ? c.onBrand : c.ink }]}>{action}</Text>
        </View>
      </View>
      <View style={styles.line}>
        <Team team={match.home} color={ink} />
        <View style={styles.middle}>
          <Num {...TIGHT} style={[styles.score, { color: ink }]}>
            {middle}
          </Num>
          {clock && <Num style={[caption, { color: ink }]}>{clock}</Num>}
        </View>
        <Team team={match.away} color={ink} />
      </View>
      <Text numberOfLines={2} style={[caption, styles.place, { color: quiet }]}>
        {place}
      </Text>
    </PressArea>
  );
}

/**
 * The middle is at least 72 wide and the teams share the rest equally, so scores line up from row
 * to row as long as their texts fit in that. Tabular digits are equally wide, so a 1 takes the
 * room of an 8.
 */
const styles = StyleSheet.create({
  row: { gap: space[3], padding: space[4], borderRadius: radius.lg },
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: space[3] },
  action: { paddingVertical: space[1], paddingHorizontal: space[3], borderRadius: radius.sm },
  middle: { alignItems: "center", minWidth: 72 },
  score: { fontFamily: fontFor("en", 700), fontSize: 24, lineHeight: 32, fontVariant: ["tabular-nums"] },
  place: { textAlign: "center" },
});
