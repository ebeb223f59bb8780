import { View } from "react-native";
import {
  ACCOUNT_QUALITIES,
  ACCOUNT_SUBTITLE_SIZES,
  type AccountPreferences,
} from "vyx-common/models/account";
import type { Profile } from "vyx-common/models/service";
import { useConfig, useToggles } from "../../../app/config/config-provider";
import { LANGUAGE_NAMES } from "../../../app/locale";
import { useI18n } from "../../../app/locale-provider";
import { Icon } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { Segmented } from "../../../ui/form/segmented";
import { switchLanguage } from "../../../ui/form/switch-language";
import { SwitchRow } from "../../../ui/form/switch-row";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { offeredLocales } from "../offered-locales";
import { AccountGroup, Caption, GroupCard, RowTexts, rowStyle } from "./account-group";
import type { GroupProps } from "./use-account-page";

function Language() {
  const { locale, t } = useI18n();
  const { supportedLanguages } = useConfig();
  return (
    <GroupCard padded>
      <Segmented
        label={t("account.language")}
        options={offeredLocales(supportedLanguages).map((value) => ({
          value,
          label: LANGUAGE_NAMES[value],
          testID: `lang-${value}`,
          locale: value,
        }))}
        value={locale}
        onChange={(chosen) => {
          if (chosen !== locale) void switchLanguage(chosen);
        }}
      />
    </GroupCard>
  );
}

function Quality({ page, chosen }: GroupProps & { chosen: AccountPreferences["quality"] }) {
  const { c } = useTheme();
  const { t } = useI18n();
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel={t("account.quality")}>
      <GroupCard>
        {ACCOUNT_QUALITIES.map(({ value, label, help, testID }) => {
          const selected = value === chosen;
          return (
            <PressArea
              key={value}
              accessibilityRole="radio"
              accessibilityLabel={`${t(label)}. ${t(help)}`}
              accessibilityState={{ selected, checked: selected }}
              onPress={() => {
                if (!selected) void page.changePreferences({ quality: value });
              }}
              testID={testID}
              style={rowStyle}
            >
              <RowTexts title={t(label)} meta={t(help)} />
              {selected && <Icon name="check" color={c.brand} />}
            </PressArea>
          );
        })}
      </GroupCard>
    </View>
  );
}

function Playback({ page, profile }: GroupProps & { profile: Profile }) {
  const { t } = useI18n();
  const { autoplayNext = true, autoplayPreviews = true, subtitleSize = "medium" } = profile;
  const shown = { autoplayNext, autoplayPreviews, subtitleSize, ...page.draft };
  return (
    <>
      <Caption>{t("account.playback", { name: profile.name })}</Caption>
      <GroupCard>
        <SwitchRow
          roomy
          testID="switch-autoplay-next"
          label={t("account.autoplayNext")}
          value={shown.autoplayNext}
          onChange={(autoplayNext) => page.changeProfile({ autoplayNext })}
        />
        <SwitchRow
          roomy
          testID="switch-autoplay-previews"
          label={t("account.autoplayPreviews")}
          help={t("account.autoplayPreviewsHelp")}
          value={shown.autoplayPreviews}
          onChange={(autoplayPreviews) => page.changeProfile({ autoplayPreviews })}
        />
        <View style={{ paddingVertical: tokens.space[3] }}>
          <Segmented
            label={t("account.subtitleSize")}
            options={ACCOUNT_SUBTITLE_SIZES.map((size) => ({ ...size, label: t(size.label) }))}
            value={shown.subtitleSize}
            onChange={(subtitleSize) => page.changeProfile({ subtitleSize })}
          />
        </View>
      </GroupCard>
    </>
  );
}

export function SettingsGroup({ page }: GroupProps) {
  const { t } = useI18n();
  const { downloads } = useToggles();
  const { profile, sections, preferences, changePreferences } = page;
  const { data } = preferences;
  return (
    <AccountGroup title={t("account.settings")} testID="account-settings">
      <Language />
      {sections.has("playback") && (
        <>
          <Caption>{t("account.quality")}</Caption>
          {data && <Quality page={page} chosen={data.quality} />}
          {data && downloads && (
            <GroupCard>
              <SwitchRow
                roomy
                testID="switch-downloads-wifi"
                label={t("account.downloadsWifi")}
                value={data.downloadsWifiOnly}
                onChange={(downloadsWifiOnly) => void changePreferences({ downloadsWifiOnly })}
              />
            </GroupCard>
          )}
          {profile && <Playback page={page} profile={profile} />}
        </>
      )}
    </AccountGroup>
  );
}
