import type { TextKey } from "../../brand";

export type MyStuffTabKey = "list" | "continue" | "history";

/** One personal row of a profile, as a tab shows it. */
export interface MyStuffTab {
  key: MyStuffTabKey;
  /** The row's name at the service. */
  rowKey: string;
  label: TextKey;
  testID: string;
  /** Posters side by side, or wide pictures under one another. */
  layout: "grid" | "column";
  empty: { title: TextKey; body: TextKey };
}

const TABS: Readonly<Record<MyStuffTabKey, MyStuffTab>> = {
  list: {
    key: "list",
    rowKey: "my-list",
    label: "mystuff.tab.list",
    testID: "mystuff-tab-list",
    layout: "grid",
    empty: { title: "mystuff.empty.listTitle", body: "mystuff.empty.listBody" },
  },
  continue: {
    key: "continue",
    rowKey: "continue",
    label: "mystuff.tab.continue",
    testID: "mystuff-tab-continue",
    layout: "column",
    empty: { title: "mystuff.empty.continueTitle", body: "mystuff.empty.continueBody" },
  },
  history: {
    key: "history",
    rowKey: "history",
    label: "mystuff.tab.history",
    testID: "mystuff-tab-history",
    layout: "grid",
    empty: { title: "mystuff.empty.historyTitle", body: "mystuff.empty.historyBody" },
  },
};

export const MYSTUFF_TABS: readonly MyStuffTab[] = Object.values(TABS);

export const tabOf = (key: MyStuffTabKey): MyStuffTab => TABS[key];

export const tabDef = (key: string): MyStuffTab | undefined => MYSTUFF_TABS.find((tab) => tab.key === key);

/** The orders in which My list can be read; the first is the service's own. */
export const SORTS = [
  { value: "added", label: "mystuff.sort.added", testID: "mystuff-sort-added" },
  { value: "az", label: "mystuff.sort.az", testID: "mystuff-sort-az" },
  { value: "year", label: "mystuff.sort.year", testID: "mystuff-sort-year" },
] as const satisfies readonly { value: string; label: TextKey; testID: string }[];
