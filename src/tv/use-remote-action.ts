import { useEffect } from "react";
import { useLatest } from "vyx-common/react";
import type { Handler, HandlerStack, RemoteAction, RemoteDigit } from "vyx-common/tv";
import { remote, remoteDigits } from "./remote";

/** A new handler function keeps the place of the one before in the stack. */
function useHandler<Offer>(
  { add }: Pick<HandlerStack<Offer>, "add">,
  handler: Handler<Offer>,
  enabled: boolean,
) {
  const latest = useLatest(handler);
  useEffect(() => (enabled ? add((offer) => latest.current(offer)) : undefined), [add, enabled]);
}

/** Takes an action by returning true. Screens are enabled while they have the viewer's attention. */
export const useRemoteAction = (handler: Handler<RemoteAction>, enabled = true): void =>
  useHandler(remote, handler, enabled);

export const useRemoteDigit = (handler: Handler<RemoteDigit>, enabled = true): void =>
  useHandler(remoteDigits, handler, enabled);
