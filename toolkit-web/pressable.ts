import { Pressable } from "react-native-web";
import { withHostProps } from "./host-props";

export default withHostProps(Pressable, "Pressable", "control");
