import { Animated as WebAnimated } from "react-native-web";
import { createAnimatedComponent } from "./create-animated-component";
import FlatList from "./flat-list";
import ScrollView from "./scroll-view";
import Text from "./text";
import View from "./view";

const Animated = {
  ...WebAnimated,
  FlatList: WebAnimated.createAnimatedComponent(FlatList),
  ScrollView: WebAnimated.createAnimatedComponent(ScrollView),
  Text: createAnimatedComponent(Text),
  View: createAnimatedComponent(View),
};

export default Animated;
