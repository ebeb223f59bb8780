import { isTV } from "../../platform/device";
import { PhoneGallery } from "./phone-gallery";
import { TvGallery } from "./tv-gallery";

/** Every control of the device's layout in its states, for those who work on them. */
export default () => (isTV() ? <TvGallery /> : <PhoneGallery />);
