import { useNavigation, useRoute } from "@react-navigation/native";
import { useEffect, useState } from "react";

interface PlaceParams {
  titleId?: string;
  startSec?: number;
}

/**
 * The start position in the route's parameters, if any. It counts once: a player that is loaded again goes on where the
 * viewer has got to since.
 */
export function useStartSec(): number | undefined {
  const { titleId, startSec } = (useRoute().params ?? {}) as PlaceParams;
  const { setParams } = useNavigation<{ setParams(params: PlaceParams): void }>();
  const [given, setGiven] = useState({ titleId, startSec });
  if (titleId !== given.titleId) setGiven({ titleId, startSec });
  useEffect(() => {
    if (startSec !== undefined) setParams({ startSec: undefined });
  }, [startSec, setParams]);
  return given.startSec;
}
