import { openLink } from "../../../platform/links";

/** Opens a page of the brand's outside the application, where there is anything to open it with. */
export const openPage = (address: string): void => void openLink(address).catch(() => {});
