import { titleTarget } from "../../models/home";
import type { NavTarget } from "../../models/navigation";
import { channelTarget } from "../../models/search/rows/search-row";
import type { SearchSuggestion, SearchSuggestions } from "../../models/search/search-records";

/** Opens what it names, or searches for it. */
export interface SuggestionRow extends Pick<SearchSuggestion, "id" | "kind" | "text" | "highlight"> {
  target?: NavTarget;
  query?: string;
}

function leadsTo({ kind, id, text }: SearchSuggestion): Pick<SuggestionRow, "target" | "query"> {
  if (kind === "title") return { target: titleTarget(id) };
  return kind === "channel" ? { target: channelTarget(id) } : { query: text };
}

export const suggestionRows = ({ items }: Pick<SearchSuggestions, "items">): SuggestionRow[] =>
  items.map((suggestion) => {
    const { id, kind, text, highlight } = suggestion;
    return { id, kind, text, highlight, ...leadsTo(suggestion) };
  });
