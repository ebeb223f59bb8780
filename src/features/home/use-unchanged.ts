import { useState } from "react";
import { isRecord } from "vyx-common/models/values";

/** Returns `next` with the deeply equal parts of `previous`, so that views can compare references. */
export function keepUnchanged<Value>(previous: unknown, next: Value): Value {
  if (Object.is(previous, next)) return next;
  if (Array.isArray(next) && Array.isArray(previous)) {
    const kept = next.map((item, index) => keepUnchanged(previous[index], item));
    const isSame = kept.length === previous.length && kept.every((item, index) => item === previous[index]);
    return (isSame ? previous : kept) as Value;
  }
  if (!isRecord(next) || !isRecord(previous)) return next;
  const names = Object.keys(next);
  const kept = Object.fromEntries(names.map((name) => [name, keepUnchanged(previous[name], next[name])]));
  const isSame =
    names.length === Object.keys(previous).length && names.every((name) => kept[name] === previous[name]);
  return (isSame ? previous : kept) as Value;
}

/** Returns the previous object for as long as the new one is deeply equal. */
export function useUnchanged<Value>(value: Value): Value {
  const [last] = useState({ given: value, kept: value });
  if (value !== last.given) {
    last.given = value;
    last.kept = keepUnchanged(last.kept, value);
  }
  return last.kept;
}
