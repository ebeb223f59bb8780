import { expect, it, vi } from "vitest";
import { ApiError } from "../../models/service";
import { titlePage } from "../../models/title/title.fixture";
import { loadTitle } from "./load-title";

it("shows the device's marks, once the store knows the service's", async () => {
  const store = { noteTitlePage: vi.fn(), has: vi.fn((kind: string) => kind === "like") };
  const load = await loadTitle({ getTitle: async () => titlePage() }, "t1", undefined, store);
  expect(load).toMatchObject({ page: { inMyList: false, favourite: false, liked: true } });
  expect(store.noteTitlePage).toHaveBeenCalledBefore(store.has);
});

it("tells a title that can't be had from a failure", async () => {
  const failing = (error: unknown) => loadTitle({ getTitle: () => Promise.reject(error) }, "t1");
  expect(await failing(new ApiError(410, "NOT_FOUND"))).toEqual({ status: "unavailable" });
  expect(await failing({ status: 404 })).toEqual({ status: "unavailable" });
  const failure = new ApiError(503, "DOWN");
  await expect(failing(failure)).rejects.toBe(failure);
});
