import type { AlertButton, AlertOptions } from "react-native";
import BackHandler from "./back-handler";

const STYLES = {
  layer: "position:fixed;inset:0;z-index:1000;display:grid;place-items:center;background:rgb(0 0 0 / 0.7)",
  box: "max-width:min(560px,80vw);padding:32px;border-radius:16px;background:#2a2622;color:#ece7df;font:24px/1.4 system-ui,sans-serif",
  buttons: "display:flex;flex-wrap:wrap;gap:16px;justify-content:flex-end;margin-top:24px",
  button: "padding:12px 24px;border:0;border-radius:8px;font:inherit",
};

function element<Name extends keyof HTMLElementTagNameMap>(
  name: Name,
  style: string,
  content: (Node | string)[],
) {
  const node = document.createElement(name);
  node.style.cssText = style;
  node.append(...content);
  return node;
}

/** Shows the system's dialog. Back dismisses it only when the caller allows that, as on Android. */
function alert(title: string, message = "", buttons: AlertButton[] = [], options: AlertOptions = {}) {
  const close = (then?: () => void) => {
    back.remove();
    layer.remove();
    then?.();
  };

  const shown = buttons.length > 0 ? buttons : [{ text: "OK" }];
  const controls = shown.map(({ text = "OK", onPress }) => {
    const control = element("button", STYLES.button, [text]);
    control.dataset.alertButton = "true";
    control.tabIndex = 0;
    control.addEventListener("click", () => close(() => onPress?.()));
    return control;
  });

  const heading = element("strong", "display:block", [title]);
  const box = element("div", STYLES.box, [heading, message, element("div", STYLES.buttons, controls)]);
  const layer = element("div", STYLES.layer, [box]);
  layer.setAttribute("role", "alertdialog");
  layer.setAttribute("aria-modal", "true");
  layer.setAttribute("aria-label", title);

  const back = BackHandler.addEventListener("hardwareBackPress", () => {
    if (options.cancelable) close(options.onDismiss);
    return true;
  });
  document.body.append(layer);
  controls[0]?.focus();
}

export default { alert };
