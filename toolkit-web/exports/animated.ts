import { Animated as WebAnimated } from "react-native-web";
import { createAnimatedComponent } from "../create-animated-component";
import FlatList from "./flat-list";
import ScrollView from "./scroll-view";
import Text from "./text";
import View from "./view";

/** A page has no native animations. react-native-web animates all the same, but warns of those that ask for them. */
const scripted = <Config extends { useNativeDriver: boolean }>(config: Config): Config => ({
  ...config,
  useNativeDriver: false,
});

const { timing, spring, decay, event } = WebAnimated;

const Animated = {
  ...WebAnimated,
  timing: ((value, config) => timing(value, scripted(config))) as typeof timing,
  spring: ((value, config) => spring(value, scripted(config))) as typeof spring,
  decay: ((value, config) => decay(value, scripted(config))) as typeof decay,
  event: ((mapping, config) => event(mapping, config && scripted(config))) as typeof event,
  FlatList: WebAnimated.createAnimatedComponent(FlatList),
  ScrollView: WebAnimated.createAnimatedComponent(ScrollView),
  Text: createAnimatedComponent(Text),
  View: createAnimatedComponent(View),
};

export default Animated;
