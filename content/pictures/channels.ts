/*
 * Gives each channel, by its slug, a scene and a pair of colours. The picture plan looks a channel
 * up here once and makes two pictures from the row: the logo, which takes only the colours, and
 * the channel's backdrop, which takes both. Keys are plain strings, so the compiler doesn't notice
 * a missing or misspelt slug; the lookup throws when the pictures are planned.
 */
import type { Scene } from "../art/scene";

export interface ChannelLook {
  /** What stands behind the logo. */
  scene: Scene;
  /**
   * Used for the logo on its own and again on the backdrop, so the two match. In every row the
   * lighter colour comes first.
   */
  colours: readonly [string, string];
}

export const CHANNEL_LOOKS: Readonly<Record<string, ChannelLook>> = {
  sahil: {
    scene: { world: "sea", palette: "dawn", coast: true, sun: { dx: 0, up: 60, radius: 90 } },
    colours: ["#7fe0e6", "#2a8fc4"],
  },
  "sahil-news": {
    scene: { world: "city", palette: "steel", landmark: true },
    colours: ["#ff8a70", "#d63a3a"],
  },
  "midan-1": { scene: { world: "pitch", palette: "night" }, colours: ["#b8f06a", "#3fae52"] },
  "midan-2": { scene: { world: "pitch", palette: "dusk" }, colours: ["#ffd25e", "#f0873a"] },
  riwaya: { scene: { world: "arches", palette: "violet" }, colours: ["#f6b8e0", "#a85fd0"] },
  "silver-reel": { scene: { world: "rain", palette: "steel" }, colours: ["#f2f5f7", "#9fb2be"] },
  lamma: { scene: { world: "house", palette: "rose" }, colours: ["#ffd8a0", "#f07a5a"] },
  darb: {
    scene: { world: "desert", palette: "gold", sun: { dx: 0, up: 90, radius: 80 } },
    colours: ["#ffe0a0", "#d9803a"],
  },
  falak: { scene: { world: "desert", palette: "night", trails: true }, colours: ["#a8d4ff", "#5a7be8"] },
  tannour: { scene: { world: "souk", palette: "ember" }, colours: ["#ffc25a", "#e8502f"] },
  naghma: { scene: { world: "city", palette: "violet" }, colours: ["#ff9ad8", "#8a5cf0"] },
  khuyoot: { scene: { world: "room", palette: "rose", table: false }, colours: ["#ffe6dc", "#d98a9c"] },
  zaatoor: { scene: { world: "hills", palette: "noon" }, colours: ["#c8f26a", "#4fb84a"] },
  nahla: { scene: { world: "hills", palette: "sunny" }, colours: ["#ffe45a", "#f2a52f"] },
};
