import { readFile } from "node:fs/promises";
import { join } from "node:path";
import { setTimeout as wait } from "node:timers/promises";
import { type Answer, noContent, ok } from "../http/answer";
import type { Call, Routes } from "../http/router";
import { type AdDocuments, type AdFilm, createAdDocuments } from "./ad-documents";
import type { BeaconLog } from "./beacon-log";

/** Longer than any player waits for ads. */
const SLOW_MS = 15_000;
const SKIP_AFTER_SEC = 5;

const document = (raw: string): Answer => ({
  status: 200,
  headers: { "content-type": "application/xml; charset=utf-8" },
  raw,
});

/** The films that were generated, the longest first. */
async function filmsIn(mediaDir: string): Promise<AdFilm[]> {
  const text = await readFile(join(mediaDir, "ads", "ads.json"), "utf8").catch(() => "[]");
  return JSON.parse(text).sort((one: AdFilm, other: AdFilm) => other.sec - one.sec);
}

/** An ad server with a response of every kind. */
export function adRoutes(mediaDir: string, beacons: BeaconLog, now: () => number): Routes {
  const answer =
    (write: (documents: AdDocuments, films: AdFilm[], call: Call) => string) =>
    async (call: Call): Promise<Answer> =>
      document(write(createAdDocuments(`http://${call.headers.host}`), await filmsIn(mediaDir), call));

  const pod = ({ vast, inline }: AdDocuments, films: AdFilm[]) => {
    const [first, , last] = films;
    if (!first || !last) return vast();
    return vast(inline(first, { place: 1, skipAfterSec: SKIP_AFTER_SEC }), inline(last, { place: 2 }));
  };

  return {
    "GET /ads/preroll": answer(pod),
    "GET /ads/fallback": answer(({ vast, inline }, [, film]) => (film ? vast(inline(film)) : vast())),
    "GET /ads/schedule": answer(({ schedule }) =>
      schedule("/ads/preroll", ["start", "00:05:00", "50%", "end"]),
    ),
    /** So many wrappers before there is an ad. */
    "GET /ads/wrappers/:count": answer(({ vast, wrapper }, _, { params }) => {
      const left = Number(params.count) - 1;
      return vast(wrapper(`wrapper-${params.count}`, left > 0 ? `/ads/wrappers/${left}` : "/ads/preroll"));
    }),
    "GET /ads/empty": answer(({ empty }) => empty()),
    "GET /ads/without-film": answer(({ vast, inline }) => vast(inline({ id: "without-film", sec: 10 }))),
    "GET /ads/slow": async (call) => {
      await wait(SLOW_MS, undefined, { ref: false });
      return answer(pod)(call);
    },
    "GET /ads/failing": () => ({ status: 500 }),

    "GET /ads/beacons/:ad/:event": ({ params: { ad = "", event = "" }, query }) => {
      const code = query.get("code");
      beacons.add({ at: new Date(now()).toISOString(), ad, event, ...(code && { code }) });
      return noContent();
    },
  };
}

export const beaconControls = (beacons: BeaconLog): Routes => ({
  "GET /control/beacons": () => ok(beacons.list()),
  "DELETE /control/beacons": () => {
    beacons.clear();
    return noContent();
  },
});
