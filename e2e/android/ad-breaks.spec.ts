import "vyx-common/brand/pandovira";
import { ids } from "../../content/ids";
import type { AndroidApplication } from "./application";
import { expect, test } from "./scenario";

// Ads that the service inserts into the stream: a position counts them in.

const FILM = `pandovira://play/${ids.title("last-dhow")}`;

test.beforeEach(({ service }) => service.signIn());

async function seekForward(app: AndroidApplication, device: "tv" | "phone") {
  if (device === "tv") {
    await app.press("fastForward");
    return;
  }
  if (!app.isShown("player-fwd10")) await app.tap("player-surface");
  await app.tap("player-fwd10");
}

for (const device of ["tv", "phone"] as const) {
  test(`a break that nobody has filled holds up no seek, on a ${device}`, async ({ start, service }) => {
    const breaks = [
      { id: "empty", startSec: 60, durationSec: 0, adCount: 0 },
      { id: "ads", startSec: 120, durationSec: 30, adCount: 1 },
    ];
    await service.change({ ads: { mode: "ssai", breaks } });
    const app = await start({ device, link: FILM });
    const { state } = await app.player();
    await app.until("the break is near", () => state.positionSec > 55, 60_000);
    await seekForward(app, device);
    expect(state.positionSec).toBeGreaterThan(65);
    expect(state.positionSec).toBeLessThan(70);

    await app.until("ads play", () => state.positionSec > 120, 90_000);
    await app.expectShown("player-ad");
    await app.wait(40_000);
    expect(state.positionSec).toBeGreaterThan(150);
  });

  test(`a seek goes on after its ads where other ads touch them, on a ${device}`, async ({
    start,
    service,
  }) => {
    const breaks = [
      { id: "first", startSec: 60.2, durationSec: 3.9, adCount: 1 },
      { id: "second", startSec: 64.1, durationSec: 30, adCount: 1 },
    ];
    await service.change({ ads: { mode: "ssai", breaks } });
    const app = await start({ device, link: FILM });
    const { state } = await app.player();
    await app.until("the breaks are near", () => state.positionSec > 55, 60_000);
    await seekForward(app, device);
    await app.wait(20_000);
    await app.expectShown("player-ad");
    await app.until("the ads are over", () => state.positionSec > 94.1);
    expect(state.positionSec).toBeGreaterThan(98);
  });

  test(`a film stays where a voice command leads it during an ad, on a ${device}`, async ({
    start,
    service,
  }) => {
    const breaks = [60, 700].map((startSec) => ({
      id: `${startSec}`,
      startSec,
      durationSec: 30,
      adCount: 1,
    }));
    await service.change({ ads: { mode: "ssai", breaks } });
    const app = await start({ device, link: FILM });
    const player = await app.player();
    await app.until("the break is near", () => player.state.positionSec > 55, 60_000);
    await seekForward(app, device);
    await app.expectShown("player-ad");
    player.seekBy(600);
    await app.wait(90_000);
    expect(player.state.positionSec).toBeGreaterThan(740);
  });
}
