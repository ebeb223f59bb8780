import { TextInput } from "react-native-web";
import { withHostProps } from "../host-props";

export default Object.assign(withHostProps(TextInput, "TextInput", "control"), { State: TextInput.State });
