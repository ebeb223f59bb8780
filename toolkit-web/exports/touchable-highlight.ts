/*
 * Exports react-native-web's TouchableHighlight as withHostProps wraps it for a "control".
 */
import { TouchableHighlight } from "react-native-web";
import { withHostProps } from "../host-props";

export default withHostProps(TouchableHighlight, "TouchableHighlight", "control");
