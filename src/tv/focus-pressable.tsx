import type { Ref } from "react";
import { Pressable, type PressableProps, type View } from "react-native";
import { preferredFocus } from "./focus-request";
import { useNoted } from "./noted";
import { useBeganOnShow } from "./on-show";

interface FocusPressableProps extends PressableProps {
  ref?: Ref<View>;
}

/** A control that a remote reaches. */
export function FocusPressable({ ref, hasTVPreferredFocus, onFocus, ...props }: FocusPressableProps) {
  const [attach, note] = useNoted(ref);
  return (
    <Pressable
      {...props}
      {...preferredFocus(useBeganOnShow(hasTVPreferredFocus === true))}
      ref={attach}
      onFocus={(event) => {
        note();
        onFocus?.(event);
      }}
    />
  );
}
