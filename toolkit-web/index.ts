import { isTV } from "./device";
import { requestFocus } from "./focus-engine";
import { addPageStyle } from "./page-style";
import { startQuietScrolling } from "./quiet-scrolling";
import { startRemoteInput } from "./remote-input";
import { startTouchFocus } from "./touch-focus";

export * from "react-native-web";
export { default as AccessibilityInfo } from "./accessibility-info";
export { default as Alert } from "./alert";
export { default as Animated } from "./animated";
export { default as AppRegistry } from "./app-registry";
export { default as BackHandler } from "./back-handler";
export { default as findNodeHandle } from "./find-node-handle";
export { default as FlatList } from "./flat-list";
export { default as I18nManager } from "./i18n-manager";
export { default as Image } from "./image";
export { default as Keyboard } from "./keyboard";
export { default as Modal } from "./modal";
export { default as Platform } from "./platform";
export { default as Pressable } from "./pressable";
export { default as ScrollView } from "./scroll-view";
export { default as Text } from "./text";
export { default as TextInput } from "./text-input";
export { default as TouchableHighlight } from "./touchable-highlight";
export { default as TouchableOpacity } from "./touchable-opacity";
export { default as TouchableWithoutFeedback } from "./touchable-without-feedback";
export { TVEventControl, TVEventHandler, useTVEventHandler } from "./tv-event-handler";
export { default as TVFocusGuideView } from "./tv-focus-guide-view";
export { default as View } from "./view";

declare global {
  interface HTMLElement {
    requestTVFocus(): void;
  }
}

// Every native view has this call, and here the page's elements are the native views.
HTMLElement.prototype.requestTVFocus = function () {
  requestFocus(this);
};

addPageStyle(isTV());
startRemoteInput();
startTouchFocus();
startQuietScrolling();
