import { useMemo, useState } from "react";
import { StyleSheet, View } from "react-native";
import type { HomeHero } from "vyx-common/models/home";
import type { NavTarget } from "vyx-common/models/navigation";
import { useI18n } from "../../../app/locale-provider";
import { focusLinks } from "../../../tv/focus-links";
import { ringGap } from "../../../tv/focus-look";
import { TvButton } from "../../../ui/tv/tv-button";
import type { HeaderControls } from "./header-controls";
import type { HeroListButton } from "./hero-list";
import { heroRefCallbacks, heroUpLink, NO_HERO_NODES } from "./hero-nodes";

interface HeroButtonsProps {
  hero: HomeHero;
  modern: boolean;
  pillShown: boolean;
  controls: HeaderControls;
  gap: number;
  myList: HeroListButton | null;
  onMyList(): void;
  onNavigate(target: NavTarget): void;
}

export function HeroButtons(props: HeroButtonsProps) {
  const { hero, modern, pillShown, controls, gap, myList, onMyList, onNavigate } = props;
  const { locale } = useI18n();
  const [nodes, setNodes] = useState(NO_HERO_NODES);
  const { heroPlay, heroMyList, heroSecondary } = controls;
  const refs = useMemo(
    () =>
      heroRefCallbacks(
        { play: heroPlay.ref, myList: heroMyList.ref, secondary: heroSecondary.ref },
        setNodes,
      ),
    [heroPlay.ref, heroMyList.ref, heroSecondary.ref],
  );
  const upOf = (node: keyof typeof nodes) => focusLinks(heroUpLink(pillShown, nodes[node]) ?? {});
  const { primary, secondary } = hero;
  return (
    <View style={[styles.row, { gap: ringGap(gap), marginTop: gap }]}>
      {primary && (
        <TvButton
          {...heroPlay}
          ref={refs.play}
          links={upOf("play")}
          icon="play"
          iconOnly={modern}
          variant={modern ? "spotlight" : "primary"}
          label={primary.label}
          lang={locale}
          onPress={() => onNavigate(primary.target)}
        />
      )}
      {myList && (
        <TvButton
          {...heroMyList}
          ref={refs.myList}
          links={upOf("myList")}
          icon={myList.icon}
          iconOnly={modern}
          label={myList.label}
          accessibilityLabel={myList.accessibilityLabel}
          selected={myList.selected}
          lang={locale}
          onPress={onMyList}
        />
      )}
      {secondary && (
        <TvButton
          {...heroSecondary}
          ref={refs.secondary}
          links={upOf("secondary")}
          icon={modern ? "info" : undefined}
          iconOnly={modern}
          label={secondary.label}
          accessibilityLabel={modern ? `${secondary.label}, ${hero.title}` : undefined}
          lang={locale}
          onPress={() => onNavigate(secondary.target)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: "row", alignItems: "center" } });
