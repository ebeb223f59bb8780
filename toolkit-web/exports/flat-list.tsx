import type { Ref } from "react";
import type {
  CellRendererProps,
  FlatListProps,
  LayoutChangeEvent,
  NativeScrollEvent,
  NativeSyntheticEvent,
  ScrollViewProps,
  ViewProps,
} from "react-native";
import { View, FlatList as WebFlatList } from "react-native-web";
import { viewOf } from "../layout-place";
import I18nManager from "./i18n-manager";
import RefreshControl from "./refresh-control";
import ScrollView from "./scroll-view";

type Props<Item> = FlatListProps<Item> & { ref?: Ref<WebFlatList<Item>> };

type ScrollProps = ScrollViewProps & Pick<FlatListProps<unknown>, "onRefresh" | "refreshing">;

const renderScrollComponent = ({ onRefresh, refreshing, ...props }: ScrollProps) => (
  <ScrollView
    refreshControl={
      onRefresh ? <RefreshControl refreshing={refreshing === true} onRefresh={onRefresh} /> : undefined
    }
    {...props}
    origin="start"
  />
);

/** A list looks for the cells near its offset, so both must count from the same edge. */
function countFromStart(event: LayoutChangeEvent): LayoutChangeEvent {
  const { layout } = event.nativeEvent;
  const { offsetWidth = 0 } = viewOf(event).parentElement ?? {};
  const x = offsetWidth - layout.x - layout.width;
  return { ...event, nativeEvent: { ...event.nativeEvent, layout: { ...layout, x } } };
}

const RightToLeftCell = ({ onLayout, ...props }: CellRendererProps<unknown>) => (
  <View {...(props as ViewProps)} onLayout={onLayout && ((event) => onLayout(countFromStart(event)))} />
);

const SCROLL_EVENTS = ["onScroll", "onScrollBeginDrag", "onScrollEndDrag", "onMomentumScrollEnd"] as const;

type OnScroll = (event: NativeSyntheticEvent<NativeScrollEvent>) => void;

/** Devices report a list's scroll offset from the left, whatever edge the list itself counts from. */
const countFromLeft =
  (listener: OnScroll): OnScroll =>
  (event) => {
    const { contentOffset, contentSize, layoutMeasurement } = event.nativeEvent;
    const x = contentSize.width - layoutMeasurement.width - contentOffset.x;
    listener({ ...event, nativeEvent: { ...event.nativeEvent, contentOffset: { ...contentOffset, x } } });
  };

function mirroredListeners(props: Pick<ScrollViewProps, (typeof SCROLL_EVENTS)[number]>) {
  const listeners = SCROLL_EVENTS.flatMap((name) => {
    const listener = props[name];
    return listener ? [[name, countFromLeft(listener)]] : [];
  });
  return Object.fromEntries(listeners);
}

export default function FlatList<Item>(props: Props<Item>) {
  const isMirrored = I18nManager.isRTL && props.horizontal === true;
  return (
    <WebFlatList
      renderScrollComponent={renderScrollComponent}
      CellRendererComponent={isMirrored ? RightToLeftCell : undefined}
      {...props}
      {...(isMirrored && mirroredListeners(props))}
    />
  );
}
