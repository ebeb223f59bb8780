import type { ContentLanguage } from "vyx-common/models/content";
import { contentNow } from "../content/content-time";
import type { Service } from "../service";
import { merged } from "../state/merge";
import { type Fixture, fixturesOf } from "./fixtures";

/** The tournament as it stands, with what a test has changed in it or added to it. */
export function currentMatches(service: Service, lang: ContentLanguage): Fixture[] {
  const fixtures = fixturesOf(service.content.current().release, contentNow(service), lang);
  const changes = service.conditions.current.matches;
  const added = Object.keys(changes).filter((id) => !fixtures.some(({ matchId }) => matchId === id));
  const kickoff = new Date(contentNow(service)).toISOString();
  return [
    ...added.map((matchId) => ({ matchId, kickoff, ...changes[matchId] }) as Fixture),
    ...fixtures.map((fixture) => merged(fixture, changes[fixture.matchId] ?? {})),
  ];
}
