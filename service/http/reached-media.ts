import { withStreamsAt } from "../../content/streams";
import type { Answer } from "./answer";
import type { Call } from "./router";

/** Names the media at the host by which the client has reached this machine: a device has a "localhost" of its own. */
export function reachedMedia(answer: Answer, { headers }: Pick<Call, "headers">, mediaHost: string): Answer {
  const { hostname } = new URL(`http://${headers.host ?? "localhost"}`);
  if (hostname === "localhost") return answer;
  const { json, raw } = answer;
  const reached = mediaHost.replace("localhost", hostname);
  return {
    ...answer,
    ...(json !== undefined && { json: JSON.parse(JSON.stringify(json).replaceAll(mediaHost, reached)) }),
    // Only the content release is text already.
    ...(typeof raw === "string" && { raw: withStreamsAt(hostname, raw) }),
  };
}
