import type { Translate } from "../../i18n";
import type { TitlePage } from "../content";

export const shareUrl = (base: string, titleId: string): string =>
  `${base.replace(/\/$/, "")}/title/${encodeURIComponent(titleId)}`;

export const shareMessage = (
  base: string,
  { id, name }: Pick<TitlePage, "id" | "name">,
  t: Translate,
): string => t("title.shareMessage", { name, url: shareUrl(base, id) });
