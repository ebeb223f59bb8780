import { expect, it } from "vitest";
import {
  FIREBASE_ENVIRONMENTS,
  firebaseValueType,
  parameterName,
  READ_ENTRIES,
} from "../../models/remote-config/catalogue";
import { checkTemplate } from "./check-template";

const complete = () =>
  Object.fromEntries(
    READ_ENTRIES.flatMap((entry) =>
      FIREBASE_ENVIRONMENTS.map((environment) => [
        parameterName(entry, environment),
        { valueType: firebaseValueType(entry) },
      ]),
    ),
  );

it("passes a template that defines everything", () => {
  expect(checkTemplate({ parameters: complete() })).toEqual({ ok: true, errors: [], notes: [], pending: [] });
});

it("says what is missing, and what must not be", () => {
  const parameters = complete();
  delete parameters.api_base_url_dev;
  delete parameters.ads_csai_vmap_url_poc;
  delete parameters.ads_csai_vmap_url_dev;
  const { ok, errors, notes } = checkTemplate({ parameters });
  expect(ok).toBe(false);
  expect(errors).toEqual(["api_base_url_dev: the apps read it and the template lacks it"]);
  expect(notes).toEqual([
    "ads_csai_vmap_url_poc, ads_csai_vmap_url_dev: read by the apps, not in Firebase yet (the built-in value is used)",
  ]);
});

it("says what is wrong, also in the groups and the additions", () => {
  const { ads_enabled, ...parameters } = complete();
  const report = checkTemplate(
    {
      parameters: { ...parameters, unheard_of: {} },
      parameterGroups: { "Ads and more": { parameters: { ads_csai_timeout_ms: { valueType: "STRING" } } } },
    },
    { additions: { parameters: { ads_enabled, login_enabled: { valueType: "NUMBER" } } } },
  );
  expect(report.errors).toEqual([
    'ads_csai_timeout_ms: defined more than once (group "Ads and more")',
    "ads_csai_timeout_ms: valueType STRING, the catalogue says NUMBER",
    "unheard_of: not in the catalogue (src/models/remote-config/catalogue)",
    "login_enabled: valueType NUMBER, the catalogue says BOOLEAN (additions)",
  ]);
  expect(report.pending).toEqual(["ads_enabled"]);
});

it("refuses what is no template", () => {
  expect(checkTemplate(null).errors[0]).toBe("the template: not a JSON object");
});
