const SINCE = /@(\d+)$/;

/** The address of a channel's stream with everything since this second, as "live-news@1767225600". */
export const recordedSince = (streamUrl: string, sinceSec: number): string =>
  streamUrl.replace("/main.m3u8", `@${Math.floor(sinceSec)}/main.m3u8`);

export function recordingOfName(name: string): { id: string; sinceSec?: number } {
  const [suffix, sinceSec] = SINCE.exec(name) ?? [];
  return suffix ? { id: name.slice(0, -suffix.length), sinceSec: Number(sinceSec) } : { id: name };
}
