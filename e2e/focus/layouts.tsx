import { type ReactNode, type Ref, useRef, useState } from "react";
import {
  Alert,
  FlatList,
  findNodeHandle,
  Modal,
  Pressable,
  type PressableProps,
  ScrollView,
  Text,
  TextInput,
  TVFocusGuideView,
  useTVEventHandler,
  View,
} from "react-native";
import { KEY_UP } from "../../toolkit-web/input/remote-keys";

interface ControlProps extends PressableProps {
  id: string;
  width?: number;
  ref?: Ref<View>;
}

function Control({ id, width = 200, ...props }: ControlProps) {
  const [isFocused, setFocused] = useState(false);
  return (
    <Pressable
      {...props}
      testID={id}
      onFocus={() => setFocused(true)}
      onBlur={() => setFocused(false)}
      style={{ width, height: 80, backgroundColor: isFocused ? "#ece7df" : "#45403a" }}
    >
      <Text>{id}</Text>
    </Pressable>
  );
}

const ids = (prefix: string, count: number) =>
  Array.from({ length: count }, (_, index) => `${prefix}${index}`);

const ROW = { flexDirection: "row", gap: 24 } as const;
const COLUMN = { gap: 24 } as const;

function Row({ prefix, count }: { prefix: string; count: number }) {
  return (
    <View style={ROW}>
      {ids(prefix, count).map((id) => (
        <Control key={id} id={id} />
      ))}
    </View>
  );
}

const UnevenRails = () => (
  <View style={COLUMN}>
    <Row prefix="long" count={8} />
    <Row prefix="short" count={3} />
    <Row prefix="last" count={6} />
  </View>
);

/** A menu that always opens at its current item, beside content that remembers where the viewer was. */
function MenuAndGrid() {
  const [currentItem, setCurrentItem] = useState<View | null>(null);
  const [isLocked, setLocked] = useState(false);
  return (
    <View style={ROW}>
      <TVFocusGuideView destinations={[currentItem]} style={COLUMN}>
        <Control id="menu0" focusable={!isLocked} />
        <Control id="menu1" focusable={!isLocked} ref={setCurrentItem} onPress={() => setLocked(true)} />
        <Control id="menu2" focusable={!isLocked} />
      </TVFocusGuideView>
      <TVFocusGuideView autoFocus style={COLUMN}>
        <Row prefix="top" count={4} />
        <Row prefix="middle" count={4} />
        <Row prefix="bottom" count={4} />
      </TVFocusGuideView>
    </View>
  );
}

function Overlay() {
  const [isOpen, setOpen] = useState(false);
  return (
    <View style={COLUMN}>
      <Control id="above" />
      <Control id="open" onPress={() => setOpen(true)} />
      <Row prefix="below" count={3} />
      {isOpen && (
        <TVFocusGuideView
          trapFocusUp
          trapFocusDown
          trapFocusLeft
          trapFocusRight
          style={{ ...COLUMN, position: "absolute", left: 500, top: 60 }}
        >
          <Control id="first" hasTVPreferredFocus />
          <Control id="close" onPress={() => setOpen(false)} />
        </TVFocusGuideView>
      )}
    </View>
  );
}

function Vanishing() {
  const [cards, setCards] = useState(() => ids("card", 6));
  const [isBusy, setBusy] = useState(false);
  return (
    <View style={COLUMN}>
      <Control id="busy" disabled={isBusy} onPress={() => setBusy(true)} />
      <TVFocusGuideView autoFocus style={ROW}>
        {cards.map((id) => (
          <Control key={id} id={id} onPress={() => setCards(cards.filter((card) => card !== id))} />
        ))}
      </TVFocusGuideView>
      <TVFocusGuideView autoFocus>
        <Row prefix="other" count={6} />
      </TVFocusGuideView>
    </View>
  );
}

function Tabs() {
  const [current, setCurrent] = useState(0);
  return (
    <View style={COLUMN}>
      {[0, 1].map((tab) => (
        <View key={tab} style={[ROW, current !== tab && { display: "none" }]}>
          <Control id={`tab${tab}`} onPress={() => setCurrent(1 - tab)} />
          <Control id={`inside${tab}`} />
        </View>
      ))}
    </View>
  );
}

function LongRail({ controlled = false }: { controlled?: boolean }) {
  const rail = useRef<ScrollView>(null);
  const [offset, setOffset] = useState(0);
  const follow = (index: number) => {
    if (controlled) rail.current?.scrollTo({ x: index * 100, animated: index % 2 === 1 });
  };
  return (
    <View style={{ width: 1000 }}>
      <ScrollView
        ref={rail}
        horizontal
        scrollEnabled={!controlled}
        scrollsChildToFocus={!controlled}
        testID="rail"
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => setOffset(Math.round(nativeEvent.contentOffset.x))}
        contentContainerStyle={ROW}
      >
        {ids("card", 60).map((id, index) => (
          <View key={id} onFocus={() => follow(index)}>
            <Control id={id} />
          </View>
        ))}
      </ScrollView>
      <Text testID="offset">{offset}</Text>
    </View>
  );
}

/** The lower view moves when the upper one grows, without changing its own size. */
function Places() {
  const [height, setHeight] = useState(100);
  const [place, setPlace] = useState(0);
  return (
    <View>
      <View style={{ height }}>
        <Control id="grow" onPress={() => setHeight(300)} />
      </View>
      <View onLayout={({ nativeEvent }) => setPlace(nativeEvent.layout.y)}>
        <Text testID="place">{place}</Text>
      </View>
    </View>
  );
}

/** An empty list between controls, and a text that is longer than its place. */
function Scrollers() {
  const [hasItems, setItems] = useState(false);
  return (
    <View style={COLUMN}>
      <Control id="above" onPress={() => setItems(true)} />
      <ScrollView testID="list" style={{ width: 400, height: 200, flexGrow: 0 }}>
        {hasItems && <Control id="item" />}
      </ScrollView>
      <Control id="below" />
      <ScrollView testID="text" style={{ width: 400, height: 200, flexGrow: 0 }}>
        <Control id="first" />
        <View style={{ height: 900 }} />
        <Control id="last" />
      </ScrollView>
      <Control id="end" />
    </View>
  );
}

const Swipes = () => (
  <FlatList
    horizontal
    testID="list"
    data={ids("item", 400)}
    keyExtractor={(id) => id}
    renderItem={({ item }) => <Control id={item} width={120} />}
    snapToInterval={130}
    contentContainerStyle={{ gap: 10, paddingHorizontal: 16 }}
  />
);

function Fields() {
  const [text, setText] = useState("");
  const [heard, setHeard] = useState<string[]>([]);
  useTVEventHandler(({ eventType, eventKeyAction }) => {
    if (eventKeyAction === KEY_UP) setHeard((before) => [...before, eventType]);
  });
  return (
    <View style={COLUMN}>
      <Control id="before" />
      <TextInput testID="field" value={text} onChangeText={setText} style={{ width: 400, height: 60 }} />
      <Control id="after" />
      <Text testID="text">{text}</Text>
      <Text testID="heard">{heard.join(" ")}</Text>
    </View>
  );
}

function Links() {
  const far = useRef<View>(null);
  const [handle, setHandle] = useState<number>();
  return (
    <View style={ROW} onLayout={() => setHandle(findNodeHandle(far.current) ?? undefined)}>
      <Control id="start" nextFocusRight={handle} />
      <Control id="next" />
      <Control id="far" ref={far} nextFocusRight={handle} />
      <Control id="farther" />
    </View>
  );
}

function Dialogs() {
  const [isOpen, setOpen] = useState(false);
  const [answer, setAnswer] = useState("none");
  const ask = () =>
    Alert.alert("Leave?", "Your changes are kept.", [
      { text: "Stay", onPress: () => setAnswer("stay") },
      { text: "Leave", onPress: () => setAnswer("leave") },
    ]);
  return (
    <View style={COLUMN}>
      <Control id="modal" onPress={() => setOpen(true)} />
      <Control id="alert" onPress={ask} />
      <Text testID="answer">{answer}</Text>
      <Modal visible={isOpen} onRequestClose={() => setOpen(false)}>
        <Control id="inside" />
      </Modal>
    </View>
  );
}

const Crowd = () => (
  <View style={{ flexDirection: "row", flexWrap: "wrap", gap: 4 }}>
    {ids("cell", 500).map((id) => (
      <Control key={id} id={id} width={60} />
    ))}
  </View>
);

export const LAYOUTS: Record<string, () => ReactNode> = {
  rails: UnevenRails,
  menu: MenuAndGrid,
  overlay: Overlay,
  vanishing: Vanishing,
  tabs: Tabs,
  rail: () => <LongRail />,
  controlled: () => <LongRail controlled />,
  places: Places,
  scrollers: Scrollers,
  swipes: Swipes,
  fields: Fields,
  links: Links,
  dialogs: Dialogs,
  crowd: Crowd,
};
