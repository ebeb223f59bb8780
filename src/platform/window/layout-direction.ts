import { I18nManager } from "react-native";
import type { DirectionPort } from "vyx-common/models/ports";

export const direction: DirectionPort = {
  isRtl: () => I18nManager.isRTL,
  apply(rtl) {
    I18nManager.allowRTL(rtl);
    I18nManager.forceRTL(rtl);
  },
};
