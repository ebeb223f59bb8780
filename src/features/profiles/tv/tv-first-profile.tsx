import { StyleSheet, Text, View } from "react-native";
import { MAX_NAME_LENGTH, TILE_COLOURS } from "vyx-common/models/profiles";
import { useI18n } from "../../../app/locale-provider";
import { useGateNavigation } from "../../../app/session/sign-in-gates";
import { focusLinks } from "../../../tv/focus-links";
import { useFocusNodes } from "../../../tv/focus-nodes";
import { FocusZone } from "../../../tv/focus-zone";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { InitialTile } from "../../../ui/controls/initial-tile";
import { useTheme } from "../../../ui/theme/theme";
import { TvButton } from "../../../ui/tv/tv-button";
import { TvTextField } from "../../../ui/tv/tv-text-field";
import { useFirstProfile } from "../use-first-profile";
import { ColourTile } from "./colour-tile";
import { FIRST_PROFILE_LAYOUT, firstProfileColumns } from "./first-profile-layout";
import { profilesLayout } from "./profiles-layout";
import { useNewestProfiles } from "./use-newest-profiles";

const { TvFirstProfile: ORDER } = TV_SCREENS;
const { columnGap, sectionGap, textGap, labelGap, swatchGap } = FIRST_PROFILE_LAYOUT;

export function TvFirstProfile() {
  const theme = useTheme();
  const { c } = theme;
  const { locale, t } = useI18n();
  const { type } = useTvType();
  const nodes = useFocusNodes();
  const profile = useFirstProfile(useGateNavigation());
  useNewestProfiles();
  const { name, setName, colour, setColour, fallback, finalName, nameError, error, busy, save } = profile;

  const { frame } = firstProfileColumns(theme);
  const { avatar, initial } = profilesLayout(theme);
  const linksOf = (control: "name" | "colour") =>
    focusLinks(
      ORDER.linksFor(control, (id, index) => nodes.node(index === undefined ? id : `${id}.${index}`)),
    );
  const firstColour = nodes.node("colour.0");

  return (
    <View
      testID="tv-first-profile"
      style={[
        styles.screen,
        { paddingHorizontal: frame.x, paddingVertical: frame.y, backgroundColor: c.ground },
      ]}
    >
      <View style={[styles.column, { gap: textGap }]}>
        <Text accessibilityRole="header" style={[type("tv_title", 600), { color: c.ink }]}>
          {t("firstProfile.title")}
        </Text>
        <Text style={[type("tv_body"), { color: c.muted }]}>{t("firstProfile.lede")}</Text>
        {error && (
          <Text
            accessibilityLiveRegion="polite"
            testID="profile-error"
            style={[type("tv_body"), { color: c.danger }]}
          >
            {error}
          </Text>
        )}
        <View style={styles.preview}>
          <InitialTile
            size={avatar}
            initialSize={initial}
            weight={600}
            name={finalName}
            colour={colour}
            label={t("firstProfile.preview", { name: finalName })}
          />
        </View>
      </View>
      <View style={[styles.column, { gap: sectionGap }]}>
        <TvTextField
          focusRef={nodes.ref("name")}
          target={ORDER.target("name")}
          links={linksOf("name")}
          label={t("firstProfile.name")}
          placeholder={fallback}
          value={name}
          onChangeText={setName}
          error={nameError}
          maxLength={MAX_NAME_LENGTH}
          editable={!busy}
          lang={locale}
        />
        <View
          accessibilityRole="radiogroup"
          accessibilityLabel={t("firstProfile.colour")}
          style={{ gap: labelGap }}
        >
          <Text style={[type("tv_label", 500), { color: c.muted }]}>{t("firstProfile.colour")}</Text>
          <FocusZone remember={false} destinations={firstColour && [firstColour]} style={styles.colours}>
            {TILE_COLOURS.map((tile, index) => (
              <ColourTile
                key={tile}
                ref={nodes.ref(`colour.${index}`)}
                colour={tile}
                selected={tile === colour}
                target={ORDER.target("colour", { index })}
                links={linksOf("colour")}
                onPress={() => !busy && setColour(tile)}
              />
            ))}
          </FocusZone>
        </View>
        <View style={styles.save}>
          <TvButton
            ref={nodes.ref("save")}
            target={ORDER.target("save")}
            variant="primary"
            label={t(busy ? "firstProfile.busy" : "firstProfile.save")}
            lang={locale}
            busy={busy}
            onPress={save}
          />
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, flexDirection: "row", alignItems: "center", gap: columnGap },
  column: { flex: 1 },
  preview: { alignSelf: "flex-start", marginTop: sectionGap - textGap },
  colours: { flexDirection: "row", alignSelf: "flex-start", gap: swatchGap },
  save: { flexDirection: "row" },
});
