import { newAccount, newProfile } from "./accounts";
import { DATA_FORMAT, type ServiceData } from "./records";
import { storeSecret } from "./secret";

const SEEDED_PIN = storeSecret("1234");

export function seedData(): ServiceData {
  const viewer = newAccount("acc_viewer", "viewer@example.com");
  viewer.profiles = [
    newProfile({ id: "prf_layla", name: "Layla", kind: "adult", avatarColour: "tile-plum" }),
    newProfile({ id: "prf_omar", name: "Omar", kind: "adult", avatarColour: "tile-lapis", pin: SEEDED_PIN }),
    newProfile({
      id: "prf_noor",
      name: "Noor",
      kind: "kids",
      avatarColour: "kids",
      pin: SEEDED_PIN,
      kids: { ageBand: "5-8", maxMaturityRank: 1, bedtime: null, dailyLimitMin: null, blockedTitleIds: [] },
    }),
  ];
  const empty = newAccount("acc_empty", "empty@example.com");
  return { format: DATA_FORMAT, accounts: [viewer, empty], consent: {}, playback: [] };
}
