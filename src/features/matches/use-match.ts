/*
 * Loads one match and keeps it current for the page that shows it. Two sources write the same
 * state: a full read through useReading, which replaces the match, and a live poll, whose answers
 * are merged into it. A status of "live" is what lets the poll start.
 */
import { useCallback, useEffect, useRef, useState } from "react";
import type { LiveNow } from "vyx-common/models/content";
import { mergeLivePoll } from "vyx-common/models/matches";
import type { MatchItem } from "vyx-common/models/service";
import { apiClient } from "../../api/client";
import { useReading } from "../../app/freshness";
import { useIsSeen } from "../../player/use-is-seen";
import { LIVE_POLL_MS, startLivePoll } from "./start-live-poll";

interface LoadedMatch {
  match: MatchItem | null;
  isLoading: boolean;
  /** Some attempt has failed. */
  hasFailed: boolean;
  retry(): void;
}

/** A match, whose score is followed while it is live and the page can be seen. */
export function useMatch(matchId: string): LoadedMatch {
  const [match, setMatch] = useState<MatchItem | null>(null);
  const [isLoading, setIsLoading] = useState(true);
  const [hasFailed, setHasFailed] = useState(false);
  const [attempt, setAttempt] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt reloads it.
  const read = useCallback(() => {
    const reading = new AbortController();
    // Checked again in both callbacks, since an answer can still arrive after the abort and must
    // then change nothing.
    const { signal } = reading;
    apiClient.getMatch(matchId, signal).then(
      (response) => {
        if (!signal.aborted) setMatch(response);
      },
      () => {
        if (signal.aborted) return;
        setIsLoading(false);
        setHasFailed(true);
      },
    );
    return () => reading.abort();
  }, [matchId, attempt]);
  // After the kick-off there is a score to show, and a stream.
  useReading(read, { endsAt: match?.status === "scheduled" ? Date.parse(match.kickoff) : undefined });

  // The effect below depends on this flag and not on the match, or each new score would stop the
  // poll and start it again.
  const isLive = match?.status === "live";
  const isSeen = useIsSeen();
  // False until a poll has been stopped. The first poll therefore waits its 15 seconds, while a
  // later one reads at once, as the score may have changed while nobody was looking.
  const hasPaused = useRef(false);
  useEffect(() => {
    if (!isLive || !isSeen) return;
    const show = (live: LiveNow) => setMatch((current) => mergeLivePoll(current, matchId, live));
    const stop = startLivePoll(apiClient.getLive, show, LIVE_POLL_MS, hasPaused.current);
    return () => {
      stop();
      hasPaused.current = true;
    };
  }, [matchId, isLive, isSeen]);

  const retry = useCallback(() => {
    // hasFailed stays set, so the page can keep its notice during the retry.
    setIsLoading(true);
    setAttempt((count) => count + 1);
  }, []);
  return { match, isLoading, hasFailed, retry };
}
