import { useSafeAreaInsets } from "react-native-safe-area-context";
import { clock } from "vyx-common/models/playback";
import { useT } from "../../../app/locale-provider";
import { usePlayerState } from "../../use-player-state";
import { segmentAt } from "../controls/scrub";
import type { FullPlayerController } from "../full-player-controller";
import { OptionRow } from "./option-row";
import { SideSheet } from "./side-sheet";

export function ChaptersSheet({ player }: { player: FullPlayerController }) {
  const t = useT();
  const insets = useSafeAreaInsets();
  const currentName = usePlayerState(
    player,
    (each) => segmentAt(each.chapters(), each.view().positionSec)?.name,
  );
  return (
    <SideSheet
      title={t("player.chapters")}
      onClose={player.chrome.closeSheet}
      closeTestID="chapters-done"
      testID="chapters-sheet"
      insets={insets}
    >
      {player.namedChapters().map(({ index, name, startSec }, place) => (
        <OptionRow
          key={index}
          label={name}
          sub={clock(startSec)}
          selected={name === currentName}
          onPress={() => {
            player.seekTo(startSec);
            player.chrome.closeSheet();
          }}
          testID={`chapter-row-${place + 1}`}
        />
      ))}
    </SideSheet>
  );
}
