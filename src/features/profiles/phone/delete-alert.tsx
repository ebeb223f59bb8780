import { StyleSheet } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { BottomSheet } from "../../../ui/controls/bottom-sheet";
import { SheetBody } from "../../../ui/controls/sheet-body";
import { FormButton } from "../../../ui/form/form-button";
import { Heading } from "../../../ui/form/heading";
import { tokens } from "../../../ui/theme/tokens";

interface DeleteAlertProps {
  visible: boolean;
  /** The profile's name. */
  name: string;
  busy: boolean;
  onKeep: () => void;
  onDelete: () => void;
}

export function DeleteAlert({ visible, name, busy, onKeep, onDelete }: DeleteAlertProps) {
  const { t } = useI18n();
  return (
    <BottomSheet
      alert
      visible={visible}
      closeLabel={t("profile.keep")}
      onPressOutside={busy ? undefined : onKeep}
      onClose={onKeep}
    >
      <SheetBody contentContainerStyle={styles.text}>
        <Heading title={t("profile.deleteTitle", { name })} body={t("profile.deleteBody")} />
      </SheetBody>
      <FormButton
        variant="danger"
        testID="delete-confirm"
        label={t(busy ? "profile.deleting" : "profile.delete")}
        busy={busy}
        onPress={onDelete}
      />
      <FormButton
        variant="secondary"
        testID="delete-keep"
        label={t("profile.keep")}
        disabled={busy}
        onPress={onKeep}
      />
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  text: { paddingBottom: tokens.space[4] },
});
