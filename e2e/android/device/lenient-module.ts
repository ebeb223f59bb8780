/** Names whose absence has a meaning. */
const MEANINGFUL_ABSENCE = /^(then|toJSON|__|\$\$|ViewPrototypes)/;

/** A native module on which every call that the device doesn't simulate does nothing. */
export const lenientModule = <Module extends object>(
  module: Module,
  soon: (value?: unknown) => Promise<unknown>,
): Module =>
  new Proxy(module, {
    get(target, name) {
      if (name in target || typeof name !== "string" || MEANINGFUL_ABSENCE.test(name)) {
        return Reflect.get(target, name);
      }
      return () => (name.endsWith("Async") ? soon() : undefined);
    },
  });
