import { View } from "react-native";
import type { SearchSuggestions } from "vyx-common/models/search";
import { useI18n } from "../../../app/locale-provider";
import { TextRow } from "./text-row";

interface SuggestionListProps {
  suggestions: SearchSuggestions | undefined;
  onQuery(query: string): void;
}

export function SuggestionList({ suggestions, onQuery }: SuggestionListProps) {
  const { t } = useI18n();
  if (!suggestions || suggestions.items.length === 0) return null;
  return (
    <View testID="search-suggestions" accessibilityLabel={t("search.suggestions")}>
      {suggestions.items.map(({ kind, id, text, highlight }) => (
        <TextRow
          key={`${kind} ${id}`}
          icon="search"
          text={text}
          highlight={highlight}
          testID={`suggestion-${id}`}
          onPress={() => onQuery(text)}
        />
      ))}
    </View>
  );
}
