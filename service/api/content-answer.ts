import { type ContentSource, createContentSource, type Viewer } from "vyx-common/models/content";
import { ApiError } from "vyx-common/models/service";
import { viewerOf } from "../content/viewer";
import { type Answer, ok, refuse } from "../http/answer";
import type { Call } from "../http/router";
import type { Service } from "../service";
import type { Caller } from "../state/sessions";

/** Answers from the published release, by the same rules that devices apply to the copy they hold. */
export async function contentAnswer(
  { content, conditions, now }: Service,
  call: Call,
  caller: Caller,
  read: (source: ContentSource, viewer: Viewer) => Promise<unknown>,
): Promise<Answer> {
  const viewer = viewerOf(call, caller);
  const source = createContentSource({
    release: () => content.current().release,
    viewer: () => viewer,
    clock: { now: () => contentNow({ conditions, now }) },
  });
  try {
    return ok(await read(source, viewer));
  } catch (error) {
    if (error instanceof ApiError) return refuse(error.status, error.code);
    throw error;
  }
}

export const contentNow = ({ conditions, now }: Pick<Service, "conditions" | "now">) =>
  conditions.current.guideNow ? Date.parse(conditions.current.guideNow) : now();
