import { type ReactNode, useMemo, useRef } from "react";
import { ScrollView, type StyleProp, View, type ViewStyle } from "react-native";
import { useLatest } from "vyx-common/react";
import { isTV } from "../../platform/device";
import { timers } from "../../platform/timers";
import { type Form, FormContext } from "./form-context";
import { offsetAboveKeyboard, type Span } from "./offset-above-keyboard";

/** Until a refusal is drawn, and the field that was edited has let go of the keyboard. */
const REFUSAL_MS = 100;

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

/**
 * The part of a form that scrolls. It keeps the field that is edited, and the form's button, above the keyboard, and shows
 * why it was refused.
 */
export function FormBody({ children, style, isKeyboardOpen }: FormBodyProps) {
  const scroller = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const field = useRef<View | null>(null);
  const button = useRef<View>(null);
  const refusals = useRef(new Set<View>());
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

  async function showRefusal() {
    const around = content.current;
    // A viewer who types isn't led away, nor is a remote's focus.
    const isEditing = field.current !== null && field.current !== button.current;
    if (!around || isEditing || isTV()) return;
    const places = await Promise.all([...refusals.current].map((view) => spanIn(around, view)));
    const [first] = places.filter((span) => span !== undefined).sort((one, other) => one.top - other.top);
    if (!first) return;
    const y = offsetAboveKeyboard(offset.current, height.current, first);
    if (y !== offset.current) scroller.current?.scrollTo({ y, animated: true });
  }
  const latestShow = useLatest(showRefusal);
  const form = useMemo((): Form => {
    const showSoon = () => void timers.after(REFUSAL_MS, () => void latestShow.current());
    return {
      button,
      submitted() {
        field.current = null;
        showSoon();
      },
      refused(view) {
        refusals.current.add(view);
        showSoon();
        return () => void refusals.current.delete(view);
      },
    };
  }, []);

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
        <FormContext value={form}>{children}</FormContext>
      </View>
    </ScrollView>
  );
}
