/*
 * Paints four animals onto a stage. Each takes its silhouette from the animals module, fills it
 * with a gradient or with shades of the palette, and then lays details on top, all in units where
 * the ground is y 0 and up is negative. Two of them also clip to the silhouette, so details can be
 * drawn generously. Only the fish paints outside place as well, for the light around its lamp.
 */
import { mix } from "../kit/colour";
import { box, disc, limb, outline } from "../kit/curve";
import { glow } from "../kit/light";
import { apart, type Place, place, type Stage } from "../kit/stage";
import type { Palette } from "../palettes";
import * as animals from "./animals";
import { windUpKey } from "./things";

/** The whale that works by clockwork: plates, rivets, lit portholes. */
export function tinWhale(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
    const body = animals.whale();
    // At half scale the key rises from -88 to about -130, above the back. It comes before the
    // clip, which would remove it, and before the body, which covers its foot.
    apart(ctx, () => {
      ctx.translate(-28, -88);
      ctx.scale(0.5, 0.5);
      ctx.fillStyle = "#f2b33d";
      ctx.fill(windUpKey());
    });
    const tin = ctx.createLinearGradient(0, -100, 0, 20);
    tin.addColorStop(0, "#a9e3e6");
    tin.addColorStop(0.45, "#4ba7bd");
    tin.addColorStop(1, "#23607f");
    ctx.fillStyle = tin;
    ctx.fill(body);
    // Nothing lifts this clip within the callback, so a part meant to stick out of the whale has
    // to be drawn earlier.
    ctx.clip(body);
    ctx.fillStyle = "#f4ead2";
    ctx.fill(
      outline([
        [136, -30],
        [96, -34],
        [40, -20],
        [-30, -16],
        [-70, -4],
        [0, 20],
        [120, 14],
      ]),
    );
    ctx.strokeStyle = "rgba(18,60,84,0.4)";
    ctx.lineWidth = 1;
    for (let step = -5; step < 6; step++) {
      const x = 10 + step * 21;
      ctx.beginPath();
      ctx.moveTo(x - 8, -104);
      // Halfway along, the curve is at x + 1.5, to the right of both its ends, which gives the
      // plates their bulge.
      ctx.quadraticCurveTo(x + 9, -56, x - 4, -14);
      ctx.stroke();
      ctx.fillStyle = "rgba(255,255,255,0.6)";
      // Seven rivets from y -92 to -20, set back by up to 8.1 towards the ends so that they follow
      // the bulge.
      for (let rivet = 0; rivet < 7; rivet++)
        ctx.fill(disc(x + 3 - (rivet - 3) ** 2 * 0.9, -92 + rivet * 12, 1.1));
    }
    for (const x of [-18, 12, 42]) {
      ctx.fillStyle = "#8a5a2c";
      ctx.fill(disc(x, -56, 9.4));
      // The palette's window colour is mixed with a fixed amber, so the panes stay warm in any
      // scene.
      ctx.fillStyle = mix(palette.windows, "#ffcf5e", 0.5);
      ctx.fill(disc(x, -56, 7));
    }
    ctx.fillStyle = "#fdfaf0";
    ctx.fill(disc(92, -54, 8.4));
    ctx.fillStyle = "#16263a";
    ctx.fill(disc(94, -53, 5));
    ctx.fillStyle = "#ffffff";
    ctx.fill(disc(96, -55.4, 1.7));
    ctx.strokeStyle = "#16384f";
    ctx.lineWidth = 2;
    ctx.lineCap = "round";
    ctx.beginPath();
    ctx.moveTo(128, -36);
    ctx.quadraticCurveTo(106, -26, 84, -34);
    ctx.stroke();
    ctx.fillStyle = "rgba(240,110,100,0.4)";
    ctx.fill(disc(82, -41, 6, 0.7));
  });
}

/** A fish that carries its own lantern. */
export function lanternFish(stage: Stage, at: Place, palette: Palette) {
  const unit = at.size / 100;
  // Repeats by hand what place does for the drawing, since glow works in stage coordinates. It has
  // to be changed together with the lamp disc at (92, -92).
  const lamp = { x: at.x + 92 * unit * (at.mirrored ? -1 : 1), y: at.y - 92 * unit };
  // A fish of size 100 gets a radius of 210, one of size 50 still 135.
  glow(stage, lamp.x, lamp.y, 150 * unit + 60, "#ffd98a", 0.95);
  place(stage, at, (ctx) => {
    const body = animals.lanternFish();
    const skin = ctx.createLinearGradient(0, -90, 0, 0);
    skin.addColorStop(0, "#ffd27a");
    skin.addColorStop(0.5, "#f0783f");
    skin.addColorStop(1, "#a83b58");
    ctx.strokeStyle = "#f0a04a";
    ctx.lineWidth = 2.4;
    ctx.beginPath();
    ctx.moveTo(30, -76);
    // Drawn before the body, which hides where the rod begins at (30, -76).
    ctx.bezierCurveTo(40, -112, 78, -122, 92, -96);
    ctx.stroke();
    ctx.fillStyle = "#fff6cf";
    ctx.fill(disc(92, -92, 7));
    ctx.fillStyle = skin;
    ctx.fill(body);
    ctx.save();
    ctx.clip(body);
    ctx.strokeStyle = "rgba(120,30,60,0.28)";
    ctx.lineWidth = 1.2;
    for (let row = 0; row < 6; row++) {
      for (let column = 0; column < 8; column++) {
        ctx.beginPath();
        // Each scale is the right-hand part of a circle; every other row is shifted by half a
        // step.
        ctx.arc(-44 + column * 10 + (row % 2) * 5, -68 + row * 10, 5.4, -1.2, 1.2);
        ctx.stroke();
      }
    }
    // From here on the face is painted without the clip.
    ctx.restore();
    ctx.fillStyle = "#fffaf0";
    ctx.fill(disc(40, -53, 9.4));
    ctx.fillStyle = "#2a1a3a";
    ctx.fill(disc(43, -52, 5.6));
    ctx.fillStyle = palette.light;
    ctx.fill(disc(45, -54.6, 1.9));
    ctx.strokeStyle = "#7a2448";
    ctx.lineWidth = 1.8;
    ctx.lineCap = "round";
    ctx.beginPath();
    ctx.arc(50, -39, 8, 0.7, 2.4);
    ctx.stroke();
  });
}

/** The goat that has just eaten a piece of the moon. */
export function moonGoat(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
    const body = animals.goat();
    const wool = ctx.createLinearGradient(0, -100, 0, 0);
    wool.addColorStop(0, "#ffffff");
    // The lower wool takes on the scene's haze, lightened with white, while the back stays pure
    // white.
    wool.addColorStop(1, mix(palette.haze, "#ffffff", 0.35));
    ctx.fillStyle = wool;
    ctx.fill(body);
    ctx.fillStyle = "#ffd45e";
    ctx.fill(
      limb([
        [40, -90, 5],
        [34, -102, 4],
        [23, -106, 2.6],
        [13, -101, 1],
      ]),
    );
    ctx.fillStyle = "#2a1a3a";
    ctx.fill(disc(47, -84, 2.4));
    ctx.fillStyle = "#e2558a";
    ctx.fill(disc(57, -77, 2));
    ctx.fillStyle = "#e8483f";
    ctx.fill(box(33, -67, 17, 4.6, 2));
    ctx.fillStyle = "#ffd45e";
    ctx.fill(disc(43, -60, 3.4));
  });
}

/** A camel folded from paper. */
export function paperCamel(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
    for (const { path, light } of animals.paperCamel()) {
      // Each facet brings its own light value, which picks a tone between the palette's shade and
      // its light.
      ctx.fillStyle = mix(palette.shade, palette.light, light);
      ctx.fill(path);
      // Stroking in the same colour covers the fine seams where two facets meet.
      ctx.strokeStyle = ctx.fillStyle;
      ctx.lineWidth = 0.3;
      ctx.stroke(path);
    }
  });
}
