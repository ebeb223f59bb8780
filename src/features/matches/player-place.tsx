import { createContext, type ReactNode, useContext, useLayoutEffect, useRef, useState } from "react";
import type { StyleProp, View, ViewStyle } from "react-native";
import { claimFocus } from "../../tv/focus-request";
import { FocusZone } from "../../tv/focus-zone";
import { remoteKeyCount } from "../../tv/remote";

interface HandOver {
  /** Something with controls has been mounted in the place; the returned function is for its unmounting. */
  begin(): () => void;
}

const PlaceContext = createContext<HandOver>({ begin: () => () => {} });

interface PlayerPlaceProps {
  style: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Where players and notices take turns. A remote's focus begins here and stays, unless a key is pressed in between. */
export function PlayerPlace({ style, children }: PlayerPlaceProps) {
  const zone = useRef<View>(null);
  const isInside = useRef(false);
  const [handOver] = useState((): HandOver => {
    let keysAtEnd: number | undefined = remoteKeyCount();
    return {
      begin() {
        const cancel = keysAtEnd === remoteKeyCount() ? claimFocus(zone, () => isInside.current) : undefined;
        return () => {
          cancel?.();
          keysAtEnd = isInside.current ? remoteKeyCount() : undefined;
          isInside.current = false;
        };
      },
    };
  });
  return (
    <FocusZone
      ref={zone}
      remember={false}
      style={style}
      onFocus={() => {
        isInside.current = true;
      }}
      onBlur={() => {
        isInside.current = false;
      }}
    >
      <PlaceContext value={handOver}>{children}</PlaceContext>
    </FocusZone>
  );
}

/** Takes over the focus of what stood in the player's place before. */
export function InPlace({ children }: { children: ReactNode }) {
  const { begin } = useContext(PlaceContext);
  useLayoutEffect(begin, [begin]);
  return children;
}
