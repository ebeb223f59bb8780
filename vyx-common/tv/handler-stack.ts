import type { Unsubscribe } from "../models/ports";

/** Takes what it is offered by returning exactly true. */
export type Handler<Offer> = (offer: Offer) => unknown;

export interface HandlerStack<Offer> {
  add(handler: Handler<Offer>): Unsubscribe;
  /** Asks the newest handler first; true once one has taken the offer. */
  dispatch(offer: Offer): boolean;
}

export function createHandlerStack<Offer>(): HandlerStack<Offer> {
  const handlers: Handler<Offer>[] = [];
  return {
    add(handler) {
      let isIn = true;
      handlers.push(handler);
      return () => {
        const index = isIn ? handlers.lastIndexOf(handler) : -1;
        isIn = false;
        if (index >= 0) handlers.splice(index, 1);
      };
    },
    // A copy, for handlers come and go while they are asked.
    dispatch: (offer) => [...handlers].reverse().some((handler) => handler(offer) === true),
  };
}
