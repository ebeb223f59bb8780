import { AppRegistry } from "react-native";
import { LAYOUTS } from "./layouts";

const name = new URLSearchParams(location.search).get("layout") ?? "rails";

AppRegistry.registerComponent("focus", () => LAYOUTS[name] ?? (() => null));
AppRegistry.runApplication("focus", { rootTag: document.getElementById("root") });
