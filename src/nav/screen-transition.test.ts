import { beforeEach, expect, test, vi } from "vitest";

const { steps, promoteContent } = vi.hoisted(() => {
  const log: string[] = [];
  return { steps: log, promoteContent: vi.fn(() => false) };
});
const failing = (name: string) => () => {
  steps.push(name);
  throw new Error(name);
};
vi.mock("../app/config/remote-config", () => ({ remoteConfigTransition: failing("configuration") }));
vi.mock("../app/content/content-runtime", () => ({ contentTransition: failing("release") }));
vi.mock("../app/content/content-update", () => ({
  promoteContent() {
    steps.push("promote");
    return promoteContent();
  },
  checkContent: failing("check"),
}));
vi.mock("../app/freshness", () => ({ noteScreen: (route: string) => void steps.push(`on ${route}`) }));
vi.mock("../app/online-reporting", () => ({ availabilityTransition: failing("availability") }));
vi.mock("../app/local-first/local-first", () => ({ localFirstTransition: () => void steps.push("marks") }));

const tabs = (focused: number) => ({
  routes: [
    {
      key: "Tabs-1",
      name: "Tabs",
      state: {
        index: focused,
        routes: [
          { key: "Home-1", name: "Home" },
          { key: "Search-1", name: "Search" },
        ],
      },
    },
  ],
});
const title = (key: string, params = {}) => ({
  index: 1,
  routes: [...tabs(0).routes, { key, name: "Title", params }],
});

let screenTransition: typeof import("./screen-transition").screenTransition;
let onScreenTransition: typeof import("./screen-transition").onScreenTransition;

beforeEach(async () => {
  vi.resetModules();
  steps.length = 0;
  ({ screenTransition, onScreenTransition } = await import("./screen-transition"));
});

test("every step runs in its place, whatever fails before it", () => {
  promoteContent.mockReturnValueOnce(true).mockImplementationOnce(failing("promotion"));
  onScreenTransition(() => {
    throw new Error("listener");
  });
  onScreenTransition(({ to, from, promoted }) => void steps.push(`${from} to ${to} ${promoted}`));
  screenTransition(tabs(0));
  expect(steps).toEqual([
    "configuration",
    "promote",
    "release",
    "undefined to Home true",
    "check",
    "availability",
    "marks",
    "on Home",
  ]);
  screenTransition(tabs(1));
  expect(steps).toContain("Home to Search false");
});

test("a transition is another screen on top, not another state of it", () => {
  const seen: unknown[] = [];
  const listener = (event: unknown) => void seen.push(event);
  onScreenTransition(listener);
  const remove = onScreenTransition(listener);
  screenTransition(undefined);
  screenTransition({ routes: [] });
  screenTransition(title("Title-1"));
  screenTransition(title("Title-1", { titleId: "t2" }));
  screenTransition(title("Title-2"));
  remove();
  screenTransition(tabs(0));
  expect(seen).toEqual([
    { to: "Title", promoted: false },
    { to: "Title", from: "Title", promoted: false },
  ]);
});
