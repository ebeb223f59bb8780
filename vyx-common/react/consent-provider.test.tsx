import { act } from "react";
import { expect, it } from "vitest";
import { render } from "../../toolkit-web/testing";
import { type ConsentViewer, createConsentStore } from "../models/consent";
import { createFakeTimers, createMemoryStorage } from "../models/memory-ports";
import { ConsentProvider, useConsent } from "./consent-provider";
import { createMemoryPorts } from "./memory-ports";
import { PortsProvider, usePorts } from "./ports-provider";

const PROMPT_ON = { consent_prompt_enabled: true, consent_prompt_enabled_android: true };
const ADULT: ConsentViewer = { signedIn: true, profileId: "p1", kids: false };

let seen: ReturnType<typeof useConsent>;
let seenWithValues: ReturnType<typeof useConsent>;
let markInteractive: () => void;

function Screen() {
  seen = useConsent();
  seenWithValues = useConsent(PROMPT_ON);
  markInteractive = usePorts().startup.markInteractive;
  return null;
}

async function start(first: { viewer: ConsentViewer | null; usable?: boolean }) {
  const told: string[] = [];
  const answer = { effective: { analytics: true, personalisedAds: true }, promptDue: true };
  const store = createConsentStore({
    api: { getConsent: async () => answer, putConsent: async () => answer },
    storage: createMemoryStorage(),
    clock: createFakeTimers(),
    platform: "android",
  });
  const watched: typeof store = {
    ...store,
    setViewer(viewer) {
      told.push(`viewer ${viewer.profileId}`);
      store.setViewer(viewer);
    },
    firstScreenUsable() {
      told.push("usable");
      store.firstScreenUsable();
    },
  };
  const ports = createMemoryPorts();
  const tree = (given: typeof first) => (
    <PortsProvider ports={ports}>
      <ConsentProvider store={watched} {...given}>
        <Screen />
      </ConsentProvider>
    </PortsProvider>
  );
  const page = await render(tree(first));
  return { told, show: (given: typeof first) => page.rerender(tree(given)) };
}

it("tells the store of the viewer, then of the first usable screen, and of neither before it is known", async () => {
  const { told, show } = await start({ viewer: null, usable: true });
  expect(told).toEqual([]);
  await show({ viewer: ADULT, usable: true });
  await show({ viewer: { ...ADULT }, usable: true });
  expect(told).toEqual(["viewer p1", "usable"]);
  expect(seen).toMatchObject({ answered: true, promptDue: false, adConsent: "granted" });
  expect(seenWithValues.promptDue).toBe(true);
  await act(async () => seen.dismissPrompt());
  expect(seenWithValues.promptDue).toBe(false);
});

it("takes the end of the launch for the first usable screen unless it is told", async () => {
  const { told } = await start({ viewer: ADULT });
  expect(told).toEqual(["viewer p1"]);
  await act(async () => markInteractive());
  expect(told).toEqual(["viewer p1", "usable"]);
});
