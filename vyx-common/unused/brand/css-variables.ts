import { brandTokens } from "../../brand/installed-brand";
import type { ColourMode, DesignTokens } from "../../brand/tokens";

/** The tokens as style variables of a web page. */
export function tokensToCssVariables(
  mode: ColourMode = "dark",
  tokens: DesignTokens = brandTokens(),
): Record<string, string> {
  const variables: Record<string, string> = {};
  const add = <T>(prefix: string, values: Readonly<Record<string, T>>, text: (value: T) => string) => {
    for (const [name, value] of Object.entries(values)) variables[`--${prefix}${name}`] = text(value);
  };
  const px = (length: number) => `${length}px`;

  add("", mode === "light" ? tokens.colorLight : tokens.color, String);
  add("space-", tokens.space, px);
  add("", tokens.size, px);
  add("radius-", tokens.radius, px);
  add("shadow-", tokens.shadow, (shadow) => shadow[mode]);
  add("duration-", tokens.motion.duration, (ms) => `${ms}ms`);
  add("ease-", tokens.motion.easing, (curve) => `cubic-bezier(${curve.join(", ")})`);
  add("scale-", tokens.scale, String);
  add("font-", tokens.font, String);
  return variables;
}
