import { useRef, useState } from "react";
import { checked, type PadKey, PIN_START, type PinPadState, type PinResult, pressKey } from "vyx-common/tv";

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

/** `check` resolves when the PIN was right, and rejects with the text to show. */
export function usePinPad(check: (pin: string) => Promise<unknown>) {
  const [pad, setPad] = useState(PIN_START);
  // Quick keys build on each other before the first is rendered.
  const latest = useRef<PinPadState>(pad);

  function show(state: PinPadState) {
    latest.current = state;
    setPad(state);
  }

  async function submit(pin: string) {
    const result = await check(pin).then(
      (): PinResult => ({ ok: true }),
      (error: unknown): PinResult => ({ ok: false, error: messageOf(error) }),
    );
    show(checked(latest.current, result));
  }

  function press(key: PadKey) {
    const next = pressKey(latest.current, key);
    if (next.state !== latest.current) show(next.state);
    if (next.submit) void submit(next.state.pin);
  }

  return { pad, press };
}
