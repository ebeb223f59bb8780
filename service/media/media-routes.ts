import { fileAnswer } from "../http/files";
import type { Routes } from "../http/router";
import { streamRoutes } from "./stream-routes";

/** Streams, and artwork and other files as they were generated. */
export const mediaRoutes = (mediaDir: string, now: () => number): Routes => ({
  ...streamRoutes(mediaDir, now),
  "GET /media/*file": ({ params, headers }) => fileAnswer(mediaDir, params.file ?? "", headers.range),
});
