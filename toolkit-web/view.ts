import { View } from "react-native-web";
import { withHostProps } from "./host-props";

export default withHostProps(View, "View");
