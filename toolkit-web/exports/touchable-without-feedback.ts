/*
 * Exports react-native-web's TouchableWithoutFeedback as withHostProps wraps it for a "control".
 */
import { TouchableWithoutFeedback } from "react-native-web";
import { withHostProps } from "../host-props";

export default withHostProps(TouchableWithoutFeedback, "TouchableWithoutFeedback", "control");
