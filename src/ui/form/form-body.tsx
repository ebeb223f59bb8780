import { createContext, type ReactNode, type RefObject, useRef } from "react";
import { ScrollView, type StyleProp, View, type ViewStyle } from "react-native";
import { offsetAboveKeyboard, type Span } from "./offset-above-keyboard";

/** Receives the button that submits the form around it. */
export const FormButtonRef = createContext<RefObject<View | null> | undefined>(undefined);

const spanIn = (content: View, view: View | null) =>
  new Promise<Span | undefined>((resolve) => {
    if (!view) return resolve(undefined);
    view.measureLayout(
      content,
      (_left, top, _width, height) => resolve({ top, bottom: top + height }),
      () => resolve(undefined),
    );
  });

interface FormBodyProps {
  children: ReactNode;
  style: StyleProp<ViewStyle>;
  isKeyboardOpen: boolean;
}

/** The part of a form that scrolls. It keeps the field that is edited, and the form's button, above the keyboard. */
export function FormBody({ children, style, isKeyboardOpen }: FormBodyProps) {
  const scroller = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const field = useRef<View | null>(null);
  const button = useRef<View>(null);
  const offset = useRef(0);
  const height = useRef(0);

  async function showField() {
    if (!isKeyboardOpen || !content.current) return;
    const spans = [spanIn(content.current, field.current), spanIn(content.current, button.current)] as const;
    const [edited, submit] = await Promise.all(spans);
    if (!edited) return;
    const y = offsetAboveKeyboard(offset.current, height.current, edited, submit);
    if (y !== offset.current) scroller.current?.scrollTo({ y, animated: true });
  }

  return (
    <ScrollView
      ref={scroller}
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => {
        offset.current = nativeEvent.contentOffset.y;
      }}
      onLayout={({ nativeEvent }) => {
        height.current = nativeEvent.layout.height;
        void showField();
      }}
    >
      <View
        ref={content}
        collapsable={false}
        style={style}
        onFocus={({ target }) => {
          field.current = target as unknown as View;
          void showField();
        }}
        onBlur={() => {
          field.current = null;
        }}
      >
        <FormButtonRef value={button}>{children}</FormButtonRef>
      </View>
    </ScrollView>
  );
}
