import type { Timers } from "../ports";
import { isRecord, MAX_ERRORS, type Visit } from "../values";
import { referenceSteps } from "./check-references";
import { CONTENT_SCHEMA_VERSION, type ContentRelease, releaseRule } from "./release";

export interface ReleaseValidation {
  ok: boolean;
  errors: readonly string[];
}

function* validation(document: unknown): Generator<void, ReleaseValidation> {
  const visit: Visit = { path: [], errors: [] };
  const { errors } = visit;
  if (!isRecord(document)) errors.push("release: expected an object");
  else if (document.schema !== CONTENT_SCHEMA_VERSION) {
    errors.push(`schema: expected version ${CONTENT_SCHEMA_VERSION}`);
  } else {
    yield* releaseRule.steps(document, visit);
    if (errors.length === 0) {
      yield* referenceSteps(document as unknown as ContentRelease, (path, message) => {
        if (errors.length < MAX_ERRORS) errors.push(`${path}: ${message}`);
      });
    }
  }
  return { ok: errors.length === 0, errors };
}

/** The one gate that a release passes before anything reads it. */
export function validateRelease(document: unknown): ReleaseValidation {
  const steps = validation(document);
  for (;;) {
    const step = steps.next();
    if (step.done) return step.value;
  }
}

/** Short enough to fit between two frames. */
const SLICE_MS = 8;

/** The same verdict, reached in slices between which frames are drawn and keys are handled. */
export async function validateReleaseInSlices(document: unknown, clock: Timers): Promise<ReleaseValidation> {
  const steps = validation(document);
  let sliceStart = clock.now();
  for (;;) {
    const step = steps.next();
    if (step.done) return step.value;
    if (clock.now() - sliceStart < SLICE_MS) continue;
    await new Promise<void>((resume) => clock.after(0, resume));
    sliceStart = clock.now();
  }
}
