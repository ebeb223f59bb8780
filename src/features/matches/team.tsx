/*
 * Draws one side of a match as a column, with the flag or the code above the name. The colour
 * comes from the row, as it depends on whether the match is live.
 */
import { Image, StyleSheet, Text, View } from "react-native";
import { teamName } from "vyx-common/models/matches";
import type { MatchTeam } from "vyx-common/models/service";
import { useI18n } from "../../app/locale-provider";
import { tokens } from "../../ui/theme/tokens";
import { fontFor, TIGHT, typeStyle } from "../../ui/theme/type-style";
import { Num } from "./num";

/** One of a row's teams: its flag, or its code, over its name. */
export function Team({ team, color }: { team: MatchTeam; color: string }) {
  const { locale } = useI18n();
  return (
    <View style={styles.team}>
      {team.flag ? (
        <Image source={{ uri: team.flag }} style={styles.flag} />
      ) : (
        <Num style={[styles.code, { color }]}>{team.code}</Num>
      )}
      <Text {...TIGHT} numberOfLines={2} style={[typeStyle(locale, "label"), styles.name, { color }]}>
        {teamName(team)}
      </Text>
    </View>
  );
}

/**
 * The code takes its line height and minimum height from the flag's 16, so both names begin at the
 * same level even if one team has no flag.
 */
const FLAG = { width: 24, height: 16 };

const styles = StyleSheet.create({
  team: { flex: 1, alignSelf: "flex-start", alignItems: "center", gap: tokens.space[1] },
  flag: { ...FLAG, borderRadius: 2 },
  code: { minHeight: FLAG.height, fontFamily: fontFor("en", 700), fontSize: 12, lineHeight: FLAG.height },
  name: { textAlign: "center" },
});
