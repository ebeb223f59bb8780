import { brandProfile } from "../../brand";

/** The brand's names, which the short names of its channels leave out. */
export const channelPrefixes = (): readonly string[] => {
  const { en, ar } = brandProfile().name;
  return [en, ar];
};
