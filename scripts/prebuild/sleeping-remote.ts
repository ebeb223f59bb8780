import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from "expo/config-plugins";

/** A remote that falls asleep takes the D-pad with it: by default Android then restarts the activity, and a film ends. */
const withSleepingRemote: ConfigPlugin = (config) =>
  withAndroidManifest(config, (mod) => {
    const { $: activity } = AndroidConfig.Manifest.getMainActivityOrThrow(mod.modResults);
    const handled = activity["android:configChanges"]?.split("|") ?? [];
    activity["android:configChanges"] = [...new Set([...handled, "navigation"])].join("|");
    return mod;
  });

export default withSleepingRemote;
