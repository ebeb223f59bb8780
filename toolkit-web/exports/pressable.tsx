import { type ReactNode, type Ref, useCallback, useRef } from "react";
import type { FocusEvent, PressableProps, ViewProps, ViewStyle } from "react-native";
import { StyleSheet, Pressable as WebPressable, View as WebView } from "react-native-web";
import usePressEvents from "react-native-web/dist/modules/usePressEvents";
import { isTV } from "../device";
import { withHostProps } from "../host-props";
import { elementOf } from "./find-node-handle";

type Props = PressableProps & { ref?: Ref<WebView> };

const showsState = ({ style, children, onHoverIn, onHoverOut }: Props) =>
  typeof style === "function" || typeof children === "function" || Boolean(onHoverIn || onHoverOut);

/** Focus events bubble, and a control hears only its own. */
const ownOnly = (listener: Props["onFocus"]) => (event: FocusEvent) => {
  if (event.target === event.currentTarget) listener?.(event);
};

function StatelessPressable(props: Props) {
  const { ref, style, children, disabled, onFocus, onBlur, ...others } = props;
  const { delayLongPress, onLongPress, onPress, onPressIn, onPressOut, ...rest } = others;
  const view = useRef<WebView>(null);
  const isKeptFromKeys = props.focusable === false && !isTV();
  const setView = useCallback(
    (instance: WebView | null) => {
      view.current = instance;
      const element = elementOf(instance);
      // A dialog tries `focus()` on every element in it, whatever its `tabIndex`.
      if (element && isKeptFromKeys) element.focus = () => {};
      else if (element) Reflect.deleteProperty(element, "focus");
      if (typeof ref === "function") ref(instance);
      else if (ref) ref.current = instance;
    },
    [ref, isKeptFromKeys],
  );
  const presses = usePressEvents(view, {
    disabled,
    delayLongPress,
    onLongPress,
    onPress,
    onPressStart: onPressIn,
    onPressEnd: onPressOut,
  });
  return (
    <WebView
      tabIndex={disabled || isKeptFromKeys ? -1 : 0}
      {...(rest as ViewProps)}
      {...presses}
      ref={setView}
      aria-disabled={disabled ?? undefined}
      onFocus={ownOnly(onFocus)}
      onBlur={ownOnly(onBlur)}
      style={[disabled ? styles.disabled : styles.active, style as ViewProps["style"]]}
    >
      {children as ReactNode}
    </WebView>
  );
}

/** react-native-web draws a control again whenever focus or a pointer comes or goes, which few of them have a use for. */
const Pressable = (props: Props) =>
  showsState(props) ? <WebPressable {...props} /> : <StatelessPressable {...props} />;

const styles = StyleSheet.create({
  active: { cursor: "pointer", touchAction: "manipulation" } as ViewStyle,
  disabled: { pointerEvents: "box-none" },
});

export default withHostProps(Pressable, "Pressable", "control") as unknown as typeof WebPressable;
