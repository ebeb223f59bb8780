import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from "expo/config-plugins";

/** By default, Android restarts the activity for each of these, and a film ends. */
const WHILE_A_FILM_PLAYS = [
  // A remote falls asleep or wakes, and takes the D-pad or its touchpad with it.
  "navigation",
  "touchscreen",
  // Another input of the screen, or its receiver, can show HDR or no longer can.
  "colorMode",
];

const withConfigChanges: ConfigPlugin = (config) =>
  withAndroidManifest(config, (mod) => {
    const { $: activity } = AndroidConfig.Manifest.getMainActivityOrThrow(mod.modResults);
    const handled = activity["android:configChanges"]?.split("|") ?? [];
    activity["android:configChanges"] = [...new Set([...handled, ...WHILE_A_FILM_PLAYS])].join("|");
    return mod;
  });

export default withConfigChanges;
