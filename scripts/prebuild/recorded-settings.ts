import { type ConfigPlugin, withDangerousMod } from "expo/config-plugins";
import { recordSettings } from "../build-settings.cjs";

/** What Gradle embeds later is what the project was written for. */
const withRecordedSettings: ConfigPlugin = (config) =>
  withDangerousMod(config, [
    "android",
    (mod) => {
      recordSettings();
      return mod;
    },
  ]);

export default withRecordedSettings;
