import type { StreamError, StreamRefusal } from "vyx-common/models/playback";
import { noticeFor, PLAYBACK_NOTICE, type PlayerNotice } from "vyx-common/tv";

/** What a viewer reads when a stream that failed couldn't be replaced. */
export const renewalNotice = (outcome: StreamRefusal | StreamError): PlayerNotice | "signOut" =>
  outcome.kind === "error" ? PLAYBACK_NOTICE : noticeFor(outcome);
