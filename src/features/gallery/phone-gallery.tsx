import { ScrollView } from "react-native";
import { useTheme } from "../../ui/theme/theme";
import { Buttons, SmallParts } from "./phone-buttons";
import { Cards, Reveal } from "./phone-cards";
import { Choices, Fields, FormPages, FormParts } from "./phone-forms";
import { Notices, Toasts } from "./phone-notices";

/** Every control of the phone layouts in its states, for those who work on them. */
export function PhoneGallery() {
  const { c } = useTheme();
  return (
    <ScrollView testID="phone-gallery" style={{ flex: 1, backgroundColor: c.ground }}>
      <Buttons />
      <SmallParts />
      <Cards />
      <Notices />
      <FormPages />
      <FormParts />
      <Fields />
      <Choices />
      <Toasts />
      <Reveal />
    </ScrollView>
  );
}
