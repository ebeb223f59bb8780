import type { LinkingOptions } from "@react-navigation/native";
import { brand } from "vyx-common/brand/pandovira";
import { linkingFor } from "vyx-common/models/navigation";

/** How the navigation container turns links into screens. */
export const linking: LinkingOptions<ReactNavigation.RootParamList> = linkingFor(brand.scheme);
