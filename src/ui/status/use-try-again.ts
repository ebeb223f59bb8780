import type { TextKey } from "vyx-common/i18n";
import { retryNow } from "../../api/client";
import { useI18n } from "../../app/locale-provider";

/** The label and the press of a "Try again". What has failed before doesn't hold up the requests that follow. */
export function useTryAgain(action?: () => void, label: TextKey = "common.retry") {
  const { t } = useI18n();
  return {
    label: t(label),
    onPress() {
      retryNow();
      action?.();
    },
  };
}
