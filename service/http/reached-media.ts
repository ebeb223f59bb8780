import type { Answer } from "./answer";
import type { Call } from "./router";

/** Names the media at the host by which the client has reached this machine: a device has a "localhost" of its own. */
export function reachedMedia(answer: Answer, { headers }: Pick<Call, "headers">, mediaHost: string): Answer {
  const { hostname } = new URL(`http://${headers.host ?? "localhost"}`);
  if (hostname === "localhost") return answer;
  const named = (text: string) => text.replaceAll(mediaHost, mediaHost.replace("localhost", hostname));
  const { json, raw } = answer;
  return {
    ...answer,
    ...(json !== undefined && { json: JSON.parse(named(JSON.stringify(json))) }),
    ...(typeof raw === "string" && { raw: named(raw) }),
  };
}
