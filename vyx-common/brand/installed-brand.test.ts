import { expect, test, vi } from "vitest";

/** The library as a new process has it. */
async function start() {
  vi.resetModules();
  return import(".");
}

test("reading a brand before one is installed fails the start", async () => {
  const { brandProfile, brandStrings, brandTokens, installedBrand } = await start();
  expect(installedBrand()).toBeUndefined();
  for (const read of [brandProfile, brandStrings, brandTokens]) {
    expect(read).toThrow("vyx-common: no brand is installed.");
  }
});

test("the install module installs what the library reads of the brand", async () => {
  const { brandProfile, brandStrings, brandTokens, installBrand, strings, vyxCommonTokens } = await start();
  const { brand, brandData } = await import("./pandovira");
  expect(brandStrings()).toBe(strings);
  expect(brandTokens()).toBe(vyxCommonTokens);
  expect(brandProfile().name.ar).toBe("باندوفيرا");
  for (const own of ["scheme", "androidPackage", "iosBundleId", "environments"]) {
    expect(brandProfile()).not.toHaveProperty(own);
  }

  installBrand(brandData({ ...brand, id: "other" }, strings, vyxCommonTokens));
  expect(brandProfile().id).toBe("other");
});
