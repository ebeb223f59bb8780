import { pageStorage } from "./page-storage";

export type Device = "tv" | "phone";

const STORAGE_KEY = "toolkit.device";
const storage = pageStorage("sessionStorage");

// The choice outlives the address: in-app navigation and reloads drop the query.
function deviceOfSession(): Device {
  const asked = new URLSearchParams(location.search).get("device");
  if (asked) storage.set(STORAGE_KEY, asked);
  return (asked ?? storage.get(STORAGE_KEY)) === "phone" ? "phone" : "tv";
}

let device = deviceOfSession();

export const isTV = () => device === "tv";

/** For tests; a page keeps its device for as long as it lives. */
export const setDevice = (next: Device) => {
  device = next;
};
