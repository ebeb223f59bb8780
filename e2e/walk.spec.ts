import { ids } from "../content/ids";
import { type Application, expect, type RemoteKey, test } from "./scenario";
import { SCREEN_VISITS, type ScreenVisit, visitScreen } from "./screens";
import { obstructionOf } from "./sight";

/** More keys and other seeds find more: WALK_KEYS=200 WALK_SEED=3 npx playwright test e2e/walk.spec.ts */
const KEYS = Number(process.env.WALK_KEYS ?? 12);
const SEED = Number(process.env.WALK_SEED ?? 7);

const PLAYERS: readonly ScreenVisit[] = [
  { name: "a film", viewer: "adult", path: () => `/play/${ids.title("last-dhow")}` },
  { name: "a channel", viewer: "adult", path: () => `/live/${ids.channel("sahil")}` },
];

/** Where a link leads an adult, it leads a guest and a child as well, if only to something in its place. */
const VISITS = [...SCREEN_VISITS, ...PLAYERS]
  .filter(({ viewer }) => viewer !== "child")
  .flatMap((visit) =>
    visit.viewer === "adult"
      ? (["adult", "guest", "child"] as const).map((viewer) => ({ ...visit, viewer }))
      : visit,
  );

const WAYS = ["up", "down", "left", "right", "right", "down", "down", "select", "back"] as const;

/** The same keys for the same seed, up to three of them in one go. */
function* someKeys(seed: number): Generator<RemoteKey[]> {
  let state = seed;
  const next = (below: number) => {
    state = (state * 48_271) % 2_147_483_647;
    return state % below;
  };
  for (let made = 0; made < KEYS; ) {
    const keys = Array.from({ length: 1 + next(3) }, () => WAYS[next(WAYS.length)] ?? "up");
    made += keys.length;
    yield keys;
  }
}

async function expectFocusInSight({ page }: Application, walked: readonly string[]) {
  const hasNothingToSelect = page.locator("html[data-app-exited], [data-testid^='placeholder-']:visible");
  await expect
    .poll(async () => ((await hasNothingToSelect.count()) ? "" : obstructionOf(page)), {
      message: walked.slice(-16).join(" "),
      intervals: [0, 50, 100, 200],
    })
    .toBe("");
}

for (const locale of ["en", "ar"] as const) {
  for (const [index, visit] of VISITS.entries()) {
    test(`focus stays in sight from ${visit.name} as ${visit.viewer}, in ${locale}`, async ({
      tv,
      service,
    }) => {
      test.setTimeout(60_000 + KEYS * 2000);
      await visitScreen(tv, service, visit, { locale });
      const walked: string[] = [];
      await expectFocusInSight(tv, walked);
      for (const keys of someKeys(SEED * VISITS.length + index)) {
        if (await tv.page.locator("html[data-app-exited]").count()) {
          await tv.page.reload();
          walked.push("(started again)");
          await expectFocusInSight(tv, walked);
        }
        walked.push(keys.join("+"));
        await tv.press(...keys);
        await expectFocusInSight(tv, walked);
      }
    });
  }
}
