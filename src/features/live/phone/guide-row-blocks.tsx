import { memo } from "react";
import { type FirstBlocks, type GuideRow, stateAt, stateWordKey } from "vyx-common/models/live";
import { clamp } from "vyx-common/models/values";
import { useI18n } from "../../../app/locale-provider";
import { columnsWithin } from "../columns-within";
import { GuideBlock } from "./guide-block";

interface GuideRowBlocksProps {
  row: GuideRow;
  y: number;
  /** The last moment at which something about these programmes changed. */
  changedAt: number;
  reminded: ReadonlySet<string>;
  firsts: FirstBlocks;
  /** If the selected programme is one of them. */
  selectedId: string | null;
  /** The stretch of the day that is mounted. */
  from: number;
  to: number;
  /** The first px of the day that shows. */
  shownFrom: number;
  time(iso: string): string;
  onSelect(programmeId: string): void;
}

function testIdOf(id: string, { now, catchup, later }: FirstBlocks): string {
  if (id === now) return "guide-block-now-first";
  if (id === catchup) return "guide-block-catchup-first";
  return id === later ? "guide-block-later-first" : `guide-block-${id}`;
}

/** The programmes of a channel that can be seen soon. */
export const GuideRowBlocks = memo(function GuideRowBlocks(props: GuideRowBlocksProps) {
  const { row, y, changedAt, reminded, firsts, selectedId, from, to, shownFrom, time, onSelect } = props;
  const { t } = useI18n();
  const columns = columnsWithin(row.blocks, from, to);
  return row.blocks.slice(columns.from, columns.to).map(({ p, x, width }) => {
    const isReminded = reminded.has(p.id);
    const state = stateAt(p, changedAt);
    return (
      <GuideBlock
        key={p.id}
        p={p}
        channelName={row.channel.name}
        x={x}
        y={y}
        width={width}
        hidden={clamp(shownFrom - x, 0, width)}
        state={state}
        stateWord={t(stateWordKey(p, changedAt, isReminded))}
        reminded={isReminded && state === "later"}
        selected={p.id === selectedId}
        testID={testIdOf(p.id, firsts)}
        time={time}
        onSelect={onSelect}
      />
    );
  });
});
