import { Animated as WebAnimated } from "react-native-web";
import FlatList from "./flat-list";
import ScrollView from "./scroll-view";
import Text from "./text";
import View from "./view";

const { createAnimatedComponent } = WebAnimated;

const Animated = {
  ...WebAnimated,
  FlatList: createAnimatedComponent(FlatList),
  ScrollView: createAnimatedComponent(ScrollView),
  Text: createAnimatedComponent(Text),
  View: createAnimatedComponent(View),
};

export default Animated;
