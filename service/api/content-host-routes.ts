import type { Answer } from "../http/answer";
import type { Routes } from "../http/router";
import type { Service } from "../service";

export const contentHostRoutes = ({ content }: Pick<Service, "content">): Routes => ({
  "GET /v1/content/current.json": ({ headers }): Answer => {
    const { text, etag } = content.current();
    if (headers["if-none-match"] === etag) return { status: 304, headers: { etag } };
    return { status: 200, headers: { etag, "content-type": "application/json; charset=utf-8" }, raw: text };
  },
});
