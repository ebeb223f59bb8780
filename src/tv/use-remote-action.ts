import { NavigationContext } from "@react-navigation/native";
import { useContext, useEffect } from "react";
import { useLatest } from "vyx-common/react";
import type { Handler, HandlerStack, RemoteAction, RemoteDigit } from "vyx-common/tv";
import { remote, remoteDigits } from "./remote";

/** A new handler function keeps the place of the one before in the stack. */
function useHandler<Offer>(
  { add }: Pick<HandlerStack<Offer>, "add">,
  handler: Handler<Offer>,
  enabled: boolean,
) {
  const screen = useContext(NavigationContext);
  const latest = useLatest(handler);
  useEffect(() => {
    if (!enabled) return;
    // Keys are for the screen on top, which may have come over this one by itself.
    return add((offer) => screen?.isFocused() !== false && latest.current(offer));
  }, [add, enabled, screen]);
}

/** Takes an action by returning true. */
export const useRemoteAction = (handler: Handler<RemoteAction>, enabled = true): void =>
  useHandler(remote, handler, enabled);

export const useRemoteDigit = (handler: Handler<RemoteDigit>, enabled = true): void =>
  useHandler(remoteDigits, handler, enabled);
