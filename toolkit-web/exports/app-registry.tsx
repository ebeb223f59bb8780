import type { ComponentProvider } from "react-native";
import { View, AppRegistry as WebAppRegistry } from "react-native-web";
import I18nManager from "./i18n-manager";

const FILL = { flex: 1 } as const;

/** Start and end of every style follow the direction that this view hands down. */
const inLayoutDirection = (provider: ComponentProvider): ComponentProvider => {
  const Application = provider();
  return () => (props) => (
    <View {...{ dir: I18nManager.isRTL ? "rtl" : "ltr" }} style={FILL}>
      <Application {...props} />
    </View>
  );
};

const registerComponent = (name: string, provider: ComponentProvider) =>
  WebAppRegistry.registerComponent(name, inLayoutDirection(provider));

const AppRegistry = Object.assign(Object.create(WebAppRegistry) as typeof WebAppRegistry, {
  registerComponent,
});

export default AppRegistry;
