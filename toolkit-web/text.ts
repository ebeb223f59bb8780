import { Text } from "react-native-web";
import { withHostProps } from "./host-props";

export default withHostProps(Text, "Text");
