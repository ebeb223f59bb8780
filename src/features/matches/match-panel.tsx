import { StackActions } from "@react-navigation/native";
import { Image, StyleSheet, Text, View } from "react-native";
import { formatTime } from "vyx-common/i18n";
import { matchMeta, scoreOf, scoreText, teamName } from "vyx-common/models/matches";
import type { MatchItem, MatchTeam } from "vyx-common/models/service";
import { useI18n } from "../../app/locale-provider";
import { useGateNavigation } from "../../app/session/sign-in-gates";
import { Badge } from "../../ui/controls/badge";
import { PressArea } from "../../ui/controls/press-area";
import { withAlpha } from "../../ui/theme/colour";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { fontFor, TIGHT, typeStyle } from "../../ui/theme/type-style";
import { Num } from "./num";

const { radius, space } = tokens;

/** One team of the match: its flag over its name and code. */
export function TeamBadge({ team }: { team: MatchTeam }) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <View style={styles.team}>
      {team.flag ? (
        <Image source={{ uri: team.flag }} style={styles.flag} />
      ) : (
        <View style={[styles.flag, { backgroundColor: withAlpha(c.onPlayer, 0.1) }]} />
      )}
      <Text
        {...TIGHT}
        numberOfLines={2}
        style={[typeStyle(locale, "label", 700), styles.centred, { color: c.ink }]}
      >
        {teamName(team)}
      </Text>
      <Num style={[typeStyle("en", "caption"), { color: c.muted }]}>{team.code}</Num>
    </View>
  );
}

function Middle({ match }: { match: MatchItem }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { status, clock, kickoff, timeTbc } = match;
  const score = scoreOf(match);
  const middle = score ? scoreText(score, locale, " - ") : !timeTbc && formatTime(kickoff, locale);
  return (
    <View style={styles.middle}>
      {middle && (
        <Num {...TIGHT} style={[styles.score, { color: c.ink }]}>
          {middle}
        </Num>
      )}
      {status === "live" && (
        <View style={styles.now}>
          <Badge variant="live" label={t("match.live").toLocaleUpperCase(locale)} />
          {clock && <Num style={[typeStyle(locale, "label"), { color: c.ink }]}>{clock}</Num>}
        </View>
      )}
      {status === "full-time" && (
        <Text style={[typeStyle(locale, "caption"), { color: c.muted }]}>{t("match.fullTime")}</Text>
      )}
    </View>
  );
}

function AlsoOn({ matches }: { matches: NonNullable<MatchItem["alsoOn"]> }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const navigation = useGateNavigation();
  return (
    <View style={styles.alsoOn}>
      <Text style={[typeStyle(locale, "label"), { color: c.muted }]}>{t("watch.alsoOn")}</Text>
      <View style={styles.chips}>
        {matches.map(({ matchId, titleId, home, away }) => (
          <PressArea
            key={matchId}
            accessibilityRole="button"
            onPress={() => navigation.dispatch(StackActions.push("Watch", { matchId, titleId }))}
            style={({ pressed }) => [styles.chip, { backgroundColor: pressed ? c.cardHover : c.surface }]}
          >
            <Num style={[styles.codes, { color: c.ink }]}>{`${home.code} v ${away.code}`}</Num>
          </PressArea>
        ))}
      </View>
    </View>
  );
}

export function MatchPanel({ match }: { match: MatchItem }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const caption = [typeStyle(locale, "meta"), styles.centred, { color: c.muted }];
  return (
    <View style={styles.panel}>
      <View style={styles.teams}>
        <TeamBadge team={match.home} />
        <Middle match={match} />
        <TeamBadge team={match.away} />
      </View>
      <View>
        <Text style={caption}>{matchMeta(match, locale, t)}</Text>
        <Text style={caption}>{match.venue}</Text>
      </View>
      {match.alsoOn && match.alsoOn.length > 0 && <AlsoOn matches={match.alsoOn} />}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space[4] },
  teams: { flexDirection: "row", alignItems: "flex-start", gap: space[3] },
  team: { flex: 1, alignItems: "center", gap: space[1] },
  flag: { width: 48, height: 32, borderRadius: 4 },
  centred: { textAlign: "center" },
  middle: { alignItems: "center", minWidth: 112, gap: space[2] },
  score: { fontFamily: fontFor("en", 700), fontSize: 32, lineHeight: 40, fontVariant: ["tabular-nums"] },
  now: { flexDirection: "row", alignItems: "center", gap: space[2] },
  alsoOn: { alignItems: "center", gap: space[2] },
  chips: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center", gap: space[2] },
  chip: {
    justifyContent: "center",
    minHeight: tokens.size.targetMin,
    paddingHorizontal: space[4],
    borderRadius: radius.md,
  },
  codes: { fontFamily: fontFor("en", 700), fontSize: 14 },
});
