import { fileAnswer } from "../http/files";
import type { Routes } from "../http/router";

/** Artwork and streams as they were generated. */
export const mediaRoutes = (mediaDir: string): Routes => ({
  "GET /media/*file": ({ params, headers }) => fileAnswer(mediaDir, params.file ?? "", headers.range),
});
