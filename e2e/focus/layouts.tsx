import { type ReactNode, useRef, useState } from "react";
import { Pressable, ScrollView, Text, TextInput, TVFocusGuideView, View } from "react-native";

function Control({
  id,
  width = 200,
  preferred = false,
}: {
  id: string;
  width?: number;
  preferred?: boolean;
}) {
  const [isFocused, setFocused] = useState(false);
  return (
    <Pressable
      testID={id}
      hasTVPreferredFocus={preferred}
      onFocus={() => setFocused(true)}
      onBlur={() => setFocused(false)}
      style={{ width, height: 80, backgroundColor: isFocused ? "#ece7df" : "#444444" }}
    >
      <Text>{id}</Text>
    </Pressable>
  );
}

function UnevenRails() {
  return (
    <View style={{ gap: 24 }}>
      {[8, 3, 6].map((count, row) => (
        <View key={count} style={{ flexDirection: "row", gap: 24 }}>
          {Array.from({ length: count }, (_, column) => (
            <Control
              key={`${row}.${String(column)}`}
              id={`${row}.${column}`}
              preferred={row + column === 0}
            />
          ))}
        </View>
      ))}
    </View>
  );
}

export const LAYOUTS: Record<string, () => ReactNode> = { rails: UnevenRails };
void useRef;
void ScrollView;
void TextInput;
void TVFocusGuideView;
