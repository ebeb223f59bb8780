import { cpSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { type ConfigPlugin, withDangerousMod } from "expo/config-plugins";

const FILES = {
  "SubtitleFrame.kt": "java/television",
  "exo_player_view.xml": "res/layout-television",
};

/** What these files rely on in `expo-video`: how it sets the size, and whose layout it uses. */
const RELIED_ON = [
  ["src/main/java/expo/modules/video/utils/SubtitleUtils.kt", "val baseFontSize = 16f"],
  ["src/main/java/expo/modules/video/utils/SubtitleUtils.kt", "setFixedTextSize(TypedValue.COMPLEX_UNIT_SP"],
  ["build.gradle", 'androidxMedia3Version = "1.9.0"'],
] as const;

/** `expo-video` has one size of subtitles for all screens, which is too small on a television. */
const withTelevisionSubtitles: ConfigPlugin = (config) =>
  withDangerousMod(config, [
    "android",
    (mod) => {
      const { projectRoot, platformProjectRoot } = mod.modRequest;
      for (const [file, text] of RELIED_ON) {
        const library = readFileSync(join(projectRoot, "node_modules/expo-video/android", file), "utf8");
        if (!library.includes(text)) throw new Error(`expo-video's ${file} has no ${text}`);
      }
      for (const [name, folder] of Object.entries(FILES)) {
        cpSync(
          join(projectRoot, "scripts/prebuild/subtitles", name),
          join(platformProjectRoot, "app/src/main", folder, name),
        );
      }
      return mod;
    },
  ]);

export default withTelevisionSubtitles;
