import type { ComponentType } from "react";
import type { RouteName, TabName } from "vyx-common/models/navigation";
import { LivePlayerScreen, PlayerScreen } from "../player/full/player-screens";
import { TvPlayer } from "../player/tv/tv-player";
import { Home } from "./home/phone/home";
import { TvHome } from "./home/tv/tv-home";
import { Title } from "./title/phone/title";
import { TvTitle } from "./title/tv/tv-title";

interface Screens {
  phone?: ComponentType;
  /** In place of the phone's screen on televisions. */
  tv?: ComponentType;
}

/** The screen of each route and tab. Those without one show a placeholder. */
const SCREENS: Readonly<Partial<Record<Exclude<RouteName, "Tabs"> | TabName, Screens>>> = {
  Home: { phone: Home, tv: TvHome },
  Title: { phone: Title, tv: TvTitle },
  Player: { phone: PlayerScreen, tv: TvPlayer },
  LivePlayer: { phone: LivePlayerScreen },
};

export function screenOf(name: RouteName | TabName, tv: boolean): ComponentType | undefined {
  const screens = name === "Tabs" ? undefined : SCREENS[name];
  return (tv && screens?.tv) || screens?.phone;
}
