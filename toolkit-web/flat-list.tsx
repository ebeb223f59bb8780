/*
 * Has react-native-web's list scroll in this toolkit's own ScrollView.
 */
import type { Ref } from "react";
import type { FlatListProps } from "react-native";
import { FlatList as WebFlatList } from "react-native-web";
import ScrollView from "./scroll-view";

const renderScrollComponent: FlatListProps<unknown>["renderScrollComponent"] = (props) => (
  <ScrollView {...props} />
);

export default function FlatList<Item>(props: FlatListProps<Item> & { ref?: Ref<WebFlatList<Item>> }) {
  // The props come last, so a caller's own renderScrollComponent replaces this one.
  return <WebFlatList renderScrollComponent={renderScrollComponent} {...props} />;
}
