import { type Context, useContext } from "react";

/** The context's value; `message` says which provider is missing. */
export function useRequired<Value>(context: Context<Value | null>, message: string): Value {
  const value = useContext(context);
  if (value === null) throw new Error(message);
  return value;
}
