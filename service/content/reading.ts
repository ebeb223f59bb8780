import type { ReadContext } from "vyx-common/models/content";
import { createAccess } from "../api/access";
import { notFound, ok } from "../http/answer";
import type { Call, Handler } from "../http/router";
import type { Service } from "../service";
import type { Profile } from "../state/records";
import type { Caller } from "../state/sessions";
import { contentNow } from "./content-time";
import { viewerOf } from "./viewer";

/** The published release as the caller may see it, by the same rules that devices apply to the copy they hold. */
export const contextFor = (service: Service, call: Call, caller: Caller): ReadContext => ({
  release: service.content.current().release,
  viewer: viewerOf(call, caller),
  now: contentNow(service),
});

export const profileOf = (caller: Caller): Profile | null =>
  caller.kind === "signed-in" ? caller.profile : null;

/** Makes a handler of `read`: 404 where it finds nothing for this caller. */
export function createReading(service: Service) {
  const { anyone } = createAccess(service);
  return (read: (context: ReadContext, call: Call, profile: Profile | null) => unknown): Handler =>
    anyone((call, caller) => {
      const found = read(contextFor(service, call, caller), call, profileOf(caller));
      return found ? ok(found) : notFound();
    });
}
