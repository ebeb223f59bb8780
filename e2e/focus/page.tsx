import { AppRegistry } from "react-native";
import { LAYOUTS } from "./layouts";

const Layout = LAYOUTS[new URLSearchParams(location.search).get("layout") ?? ""];

if (Layout) AppRegistry.registerComponent("focus", () => Layout);
AppRegistry.runApplication("focus", { rootTag: document.getElementById("root") });
