import type { AnalyticsPort } from "../ports";

export interface AnalyticsConsent {
  analyticsAllowed(): boolean;
}

/**
 * Lets through only what consent allows at that moment. Events without consent are lost; the last identity waits for
 * the first event that passes, and a reset waits unless the client has something to forget.
 */
export function gateAnalytics(client: AnalyticsPort, consent: AnalyticsConsent): AnalyticsPort {
  let unsentId: string | undefined;
  let clientKnows = false;
  let resetOwed = false;

  const allowed = () => consent.analyticsAllowed() === true;

  function reset() {
    resetOwed = false;
    clientKnows = false;
    client.reset();
  }

  function catchUp() {
    if (resetOwed) reset();
    if (unsentId === undefined) return;
    const id = unsentId;
    unsentId = undefined;
    clientKnows = true;
    client.identify(id);
  }

  return {
    identify(customerId) {
      unsentId = customerId;
      if (allowed()) catchUp();
    },
    capture(event, properties) {
      if (!allowed()) return;
      catchUp();
      clientKnows = true;
      if (properties) client.capture(event, properties);
      else client.capture(event);
    },
    reset() {
      unsentId = undefined;
      if (clientKnows || allowed()) reset();
      else resetOwed = true;
    },
  };
}
