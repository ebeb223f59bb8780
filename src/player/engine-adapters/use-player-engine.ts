import { useState } from "react";
import { telemetry } from "../../adapters";
import { remoteValues } from "../../app/config/remote-config";
import { nativePlayerModule } from "../../platform/native-player/native-player";
import { choosePlayerEngine, type PlayerEngineChoice } from "./choose-player-engine";
import { appPlatform } from "./client-platform";

/** The player of this screen, the same for as long as the screen is there. */
export function usePlayerEngine(): PlayerEngineChoice {
  const [choice] = useState(() =>
    choosePlayerEngine({
      values: remoteValues() ?? {},
      platform: appPlatform(),
      module: nativePlayerModule(),
      telemetry,
    }),
  );
  return choice;
}
