import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from "expo/config-plugins";

/** Lets a release build reach a service without a certificate, as the local one is. */
const withCleartextTraffic: ConfigPlugin = (config) =>
  withAndroidManifest(config, (mod) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(mod.modResults);
    application.$["android:usesCleartextTraffic"] = "true";
    return mod;
  });

export default withCleartextTraffic;
