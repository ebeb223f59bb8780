import type { IncomingHttpHeaders } from "node:http";
import { isRecord } from "vyx-common/models/values";
import { ok, refuse } from "../http/answer";
import type { Routes } from "../http/router";
import type { Service } from "../service";
import type { ConsentRecord } from "../state/records";
import type { Caller } from "../state/sessions";
import { createAccess } from "./access";

const isKids = (caller: Caller) => caller.kind === "signed-in" && caller.profile?.kind === "kids";

function keyOf(caller: Caller, headers: IncomingHttpHeaders): string | null {
  const profileId = caller.kind === "signed-in" ? caller.profile?.id : undefined;
  return profileId ?? headers["x-device-id"]?.toString() ?? null;
}

function answerFor(record: ConsentRecord | undefined, textVersion: number, kids: boolean) {
  const choices = record && { analytics: record.analytics, advertising: record.advertising };
  return {
    choices,
    effective: {
      analytics: !kids && choices?.analytics === true,
      personalisedAds: !kids && choices?.advertising === true,
    },
    promptDue: !kids && (record?.textVersion ?? 0) < textVersion,
  };
}

export function consentRoutes(service: Service): Routes {
  const { anyone } = createAccess(service);
  return {
    "GET /v1/consent": anyone(({ query, headers }, caller) => {
      const record = service.store.data.consent[keyOf(caller, headers) ?? ""];
      return ok(answerFor(record, Number(query.get("textVersion")), isKids(caller)));
    }),

    "PUT /v1/consent": anyone(({ body, headers }, caller) => {
      const key = keyOf(caller, headers);
      if (!key || !isRecord(body) || !isRecord(body.choices)) return refuse(400, "INVALID");
      const record = {
        analytics: body.choices.analytics === true,
        advertising: body.choices.advertising === true,
        textVersion: Number(body.textVersion) || 0,
      };
      service.store.data.consent[key] = record;
      return ok(answerFor(record, record.textVersion, isKids(caller)));
    }),
  };
}
