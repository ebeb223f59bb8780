/*
 * Exports react-native-web's TouchableOpacity as withHostProps wraps it for a "control".
 */
import { TouchableOpacity } from "react-native-web";
import { withHostProps } from "../host-props";

export default withHostProps(TouchableOpacity, "TouchableOpacity", "control");
