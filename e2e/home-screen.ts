import type { AudienceScreen, TitleItem } from "vyx-common/models/content";
import type { ServiceControls } from "./scenario";

/** The service's own home for grown-ups, for a scenario to change and to serve in its place. */
export async function homeOf({ apiUrl }: ServiceControls): Promise<AudienceScreen> {
  const query = "audience=adult&maxMaturityRank=5&platform=androidtv";
  return (await fetch(`${apiUrl}/v1/screens/home?${query}`)).json();
}

export const titlesOf = ({ sections }: AudienceScreen): TitleItem[] =>
  sections.flatMap(({ items }) => items).filter((item) => item.kind === "title");
