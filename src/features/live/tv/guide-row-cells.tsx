import { memo, useMemo } from "react";
import { type GuideDay, type GuideRow, stateAt, stateWordKey } from "vyx-common/models/live";
import { clamp } from "vyx-common/models/values";
import { columnsWithin } from "../columns-within";
import type { LiveFocus } from "./create-live-focus";
import { type CellBox, cellBox, guideWidth, rowTop } from "./grid-geometry";
import { GuideCell } from "./guide-cell";
import type { LiveLayout } from "./live-layout";

interface GuideRowCellsProps {
  row: GuideRow;
  index: number;
  day: GuideDay;
  /** The last moment at which something about these programmes changed. */
  changedAt: number;
  reminded: ReadonlySet<string>;
  layout: LiveLayout;
  /** The stretch of the day that is mounted. */
  from: number;
  to: number;
  shownFrom: number;
  focus: LiveFocus;
  onPress(row: number, col: number): void;
}

const NO_BOX: CellBox = { x: 0, width: 0 };

/** The programmes of a channel that can be seen soon. */
export const GuideRowCells = memo(function GuideRowCells(props: GuideRowCellsProps) {
  const { row, index, day, changedAt, reminded, layout, from, to, shownFrom, focus, onPress } = props;
  const boxes = useMemo(
    () => row.blocks.map(({ p }) => cellBox(p, day, layout) ?? NO_BOX),
    [row, day, layout],
  );
  const dayEnd = guideWidth(day, layout) - layout.blockGap;
  const edgeOf = ({ x, width }: CellBox) => {
    if (x === 0) return "left";
    return x + width >= dayEnd ? "right" : undefined;
  };
  const columns = columnsWithin(boxes, from, to);
  return row.blocks.slice(columns.from, columns.to).map(({ p }, at) => {
    const col = columns.from + at;
    const box = boxes[col] ?? NO_BOX;
    const { x, width } = box;
    const isReminded = reminded.has(p.id);
    const state = stateAt(p, changedAt);
    return (
      <GuideCell
        key={p.id}
        p={p}
        channelName={row.channel.name}
        row={index}
        col={col}
        x={x}
        y={rowTop(index, layout)}
        width={width}
        height={layout.cell}
        pad={layout.cellPad}
        edge={edgeOf(box)}
        hidden={clamp(shownFrom - x, 0, width)}
        state={state}
        stateWord={stateWordKey(p, changedAt, isReminded)}
        reminded={isReminded && state === "later"}
        focus={focus}
        onPress={onPress}
      />
    );
  });
});
