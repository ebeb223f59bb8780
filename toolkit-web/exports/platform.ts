import { Platform as WebPlatform } from "react-native-web";
import { isTV } from "../device";

const Platform = {
  OS: "web",
  get isTV() {
    return isTV();
  },
  get isTesting() {
    return WebPlatform.isTesting;
  },
  get Version() {
    return WebPlatform.Version;
  },
  get constants() {
    return { isTesting: WebPlatform.isTesting, reactNativeVersion: { major: 0, minor: 86, patch: 0 } };
  },
  select: WebPlatform.select,
} as const;

export default Platform;
