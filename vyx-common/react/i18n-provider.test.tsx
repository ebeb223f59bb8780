import "../brand/pandovira";
import { act, useEffect } from "react";
import { expect, it } from "vitest";
import { render } from "../../toolkit-web/testing";
import type { Locale } from "../brand";
import { createMemoryStorage } from "../models/memory-ports";
import type { ApiClient } from "../models/service";
import { ApiProvider } from "./api-provider";
import { I18nProvider, type I18nState, useI18n } from "./i18n-provider";
import { createMemoryPorts } from "./memory-ports";
import { PortsProvider, usePorts } from "./ports-provider";

let seen: I18nState;
let readySteps: () => ReadonlySet<string>;

function Screen() {
  seen = useI18n();
  readySteps = usePorts().startup.readySteps;
  return null;
}

async function start({
  initial,
  stored,
  languages = [],
}: {
  initial?: Locale;
  stored?: string;
  languages?: string[];
}) {
  let answer = () => {};
  const storage = createMemoryStorage(stored ? { "app.locale": stored } : {});
  const get = (key: string) =>
    new Promise<string | null>((resolve) => {
      answer = () => resolve(storage.get(key));
    });
  const ports = createMemoryPorts({
    storage: { ...storage, get },
    deviceLanguages: () => languages,
  });
  await render(
    <PortsProvider ports={ports}>
      <I18nProvider initial={initial}>
        <Screen />
      </I18nProvider>
    </PortsProvider>,
  );
  return { ports, storage, storageAnswers: () => act(async () => answer()) };
}

it("starts in the language that the host chose", async () => {
  const { ports } = await start({ initial: "ar", stored: "en" });
  expect(seen).toMatchObject({ locale: "ar", dir: "rtl", ready: true });
  expect(ports.direction.applied).toEqual([true]);
  expect(readySteps().has("locale")).toBe(true);
  expect(seen.t("app.name")).toBe("باندوفيرا");
  expect(seen.t("app.name", { brand: "Other" })).toBe("Other");
});

it("shows the device's language until the stored one is read", async () => {
  const { storageAnswers } = await start({ stored: "en", languages: ["fr-FR", "AR_ae"] });
  expect(seen).toMatchObject({ locale: "ar", ready: false });
  expect(readySteps().has("locale")).toBe(false);
  await storageAnswers();
  expect(seen).toMatchObject({ locale: "en", dir: "ltr", ready: true });
  expect(readySteps().has("locale")).toBe(true);
});

it("keeps the viewer's choice over a stored one that is read late", async () => {
  const { storage, storageAnswers } = await start({ stored: "ar", languages: ["ar"] });
  await act(() => seen.setLocale("en"));
  await storageAnswers();
  expect(seen.locale).toBe("en");
  expect(await storage.get("app.locale")).toBe("en");
});

let told = "";
const client = {
  setLocale(locale: string) {
    told = locale;
  },
} as ApiClient;
const asked: string[] = [];

function AskingScreen() {
  const { locale } = useI18n();
  asked.push(`draws ${locale} with ${told}`);
  useEffect(() => {
    asked.push(`asks ${locale} with ${told}`);
  }, [locale]);
  return <Screen />;
}

it("tells the client the language before a screen draws or asks", async () => {
  await render(
    <PortsProvider ports={createMemoryPorts()}>
      <ApiProvider client={client}>
        <I18nProvider initial="en">
          <AskingScreen />
        </I18nProvider>
      </ApiProvider>
    </PortsProvider>,
  );
  await act(() => seen.setLocale("ar"));
  expect(asked).toEqual(["draws en with en", "asks en with en", "draws ar with ar", "asks ar with ar"]);
});
