import type { NativeMethods } from "react-native";
import { UIManager } from "react-native-web";
import { requestFocus } from "./focus/focus-engine";

declare global {
  interface HTMLElement {
    requestTVFocus(): void;
  }
}

type Methods = Pick<NativeMethods, "measure" | "measureInWindow" | "measureLayout" | "requestTVFocus">;

/** react-native-web takes an element where a device takes a node number. */
const node = (view: unknown) => view as number;

const METHODS: Methods & ThisType<HTMLElement> = {
  requestTVFocus() {
    requestFocus(this);
  },
  measure(callback) {
    UIManager.measure(node(this), callback);
  },
  measureInWindow(callback) {
    UIManager.measureInWindow(node(this), callback);
  },
  measureLayout(relativeTo, callback, fail = () => {}) {
    UIManager.measureLayout(node(this), node(relativeTo), fail, callback);
  },
};

/** Every native view has these calls, and here the page's elements are the native views. */
export const addNativeMethods = (): void => void Object.assign(HTMLElement.prototype, METHODS);
