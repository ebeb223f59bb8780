import { fileAnswer } from "../http/files";
import type { Routes } from "../http/router";

/** Artwork and streams as they were generated. */
export const mediaRoutes = (mediaDir: string): Routes => ({
  "GET /art/*file": ({ params, headers }) => fileAnswer(mediaDir, `art/${params.file}`, headers.range),
  "GET /media/*file": ({ params, headers }) => fileAnswer(mediaDir, `media/${params.file}`, headers.range),
});
