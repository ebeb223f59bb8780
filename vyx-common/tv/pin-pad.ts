import { PIN_LENGTH } from "../models/profiles";
import type { RemoteDigit } from "./remote-action";

export { PIN_LENGTH };

export type PadKey = RemoteDigit | "clear" | "delete";

export const PAD_ROWS: readonly (readonly PadKey[])[] = [
  ["1", "2", "3"],
  ["4", "5", "6"],
  ["7", "8", "9"],
  ["clear", "0", "delete"],
];
export const PAD_KEYS: readonly PadKey[] = PAD_ROWS.flat();
export const PAD_COLUMNS = 3;
export const PAD_INITIAL: PadKey = "5";
export const PAD_INITIAL_INDEX = PAD_KEYS.indexOf(PAD_INITIAL);

export const padColumn = (index: number): number => index % PAD_COLUMNS;

/** The column beside the panel's texts. The pad itself reads left to right in every language. */
export const padEdgeColumn = (rtl: boolean): number => (rtl ? PAD_COLUMNS - 1 : 0);

export type PinPadState =
  | { pin: string; phase: "entry" | "checking" | "accepted" }
  | { pin: string; phase: "rejected"; error: string };

export type PinResult = { ok: true } | { ok: false; error: string };

export const PIN_START: PinPadState = { pin: "", phase: "entry" };

export const takesKeys = ({ phase }: PinPadState): boolean => phase === "entry" || phase === "rejected";

export const pinFull = (pin: string): boolean => pin.length === PIN_LENGTH;

export function pinAfter(pin: string, key: PadKey): string {
  if (key === "clear") return "";
  if (key === "delete") return pin.slice(0, -1);
  return pinFull(pin) ? pin : pin + key;
}

/** The state after a key. With `submit` the PIN is complete and has to be checked. */
export function pressKey(state: PinPadState, key: PadKey): { state: PinPadState; submit: boolean } {
  const pin = takesKeys(state) ? pinAfter(state.pin, key) : state.pin;
  if (pin === state.pin) return { state, submit: false };
  const submit = pinFull(pin);
  return { state: { pin, phase: submit ? "checking" : "entry" }, submit };
}

export function checked(state: PinPadState, result: PinResult): PinPadState {
  if (state.phase !== "checking") return state;
  return result.ok
    ? { pin: state.pin, phase: "accepted" }
    : { pin: "", phase: "rejected", error: result.error };
}
