import { useNavigation, useRoute } from "@react-navigation/native";
import { useEffect, useState } from "react";

interface PlaceParams {
  titleId?: string;
  startSec?: number;
}

/**
 * The place that the route asks for, if any. It is asked for once: a player that is loaded again goes on where the
 * viewer has got to since.
 */
export function useStartSec(): number | undefined {
  const { titleId, startSec } = (useRoute().params ?? {}) as PlaceParams;
  const { setParams } = useNavigation<{ setParams(params: PlaceParams): void }>();
  const [asked, setAsked] = useState({ titleId, startSec });
  if (titleId !== asked.titleId) setAsked({ titleId, startSec });
  useEffect(() => {
    if (startSec !== undefined) setParams({ startSec: undefined });
  }, [startSec, setParams]);
  return asked.startSec;
}
