import { memo, type ReactNode, startTransition, useEffect, useState } from "react";
import { type LayoutChangeEvent, StyleSheet, Text, View } from "react-native";
import type { NavTarget } from "vyx-common/models/navigation";
import { useI18n } from "../../../app/locale-provider";
import { timers } from "../../../platform/timers";
import { FocusZone } from "../../../tv/focus-zone";
import { tvCardLabel, tvCardSize } from "../../../tv/rail/card-size";
import { useTvType } from "../../../tv/tv-type";
import { Strip } from "../../../ui/controls/strip";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { TvButton } from "../../../ui/tv/tv-button";
import { TvRailFrame } from "../../../ui/tv/tv-rail-frame";
import { TvStateTile } from "../../../ui/tv/tv-state-tile";
import { colOf } from "./home-focus-target";
import { rowOf, type TvHomeLayout, type TvHomeRow, type TvStateRow } from "./home-layout";
import { TvRail } from "./tv-rail";
import type { HomeFocus, Precedence } from "./use-home-focus";

/** Rendered with the screen itself; the other rows follow one by one, so that the home can be used sooner. */
const FIRST_ROWS = 1;
const NEXT_ROW_MS = 60;

type RowOf<Kind extends TvHomeRow["kind"]> = Extract<TvHomeRow, { kind: Kind }>;

interface RowProps<Row> {
  row: Row;
  index: number;
  home: HomeFocus;
  precedenceOf(col: number): Precedence;
}

export interface RowActions {
  onOpen(target: NavTarget): void;
  onGenre(genre: string | null): void;
  onRetryRow(rowKey: string): void;
  onRetryScreen(): void;
}

/** The rows that wait for their turn to be drawn. What was drawn stays so, whatever comes in above it. */
function useWaitingRows(rows: readonly TvHomeRow[]): readonly string[] {
  const [waiting, setWaiting] = useState(() => rows.slice(FIRST_ROWS).map(({ id }) => id));
  useEffect(() => {
    if (waiting.length === 0) return;
    return timers.after(NEXT_ROW_MS, () => startTransition(() => setWaiting(waiting.slice(1))));
  }, [waiting]);
  return waiting;
}

/** A row of the home's own, whose place the page's scrolling has to know. */
function PlacedRow({ id, home, children }: { id: string; home: HomeFocus; children: ReactNode }) {
  const onLayout = ({ nativeEvent }: LayoutChangeEvent) =>
    home.controller.rowLayout(id, nativeEvent.layout.y, nativeEvent.layout.height);
  return <View onLayout={onLayout}>{children}</View>;
}

function ChipsRow({
  row,
  index,
  home,
  precedenceOf,
  onGenre,
}: RowProps<RowOf<"chips">> & Pick<RowActions, "onGenre">) {
  const { locale } = useI18n();
  return (
    <PlacedRow id={row.id} home={home}>
      <FocusZone>
        <Strip
          selected={row.chips.findIndex(({ selected }) => selected)}
          accessibilityRole="toolbar"
          accessibilityLabel={row.label}
          testID="tv-home-chips"
          inset={tokens.space[24]}
          gap={tokens.space[4]}
          reach={tokens.space[4]}
          style={styles.chips}
        >
          {row.chips.map(({ id, label, selected }, col) => (
            <TvButton
              key={id ?? ""}
              {...home.propsOf({ target: "chip", row: index, col }, precedenceOf(col))}
              label={label}
              selected={selected}
              lang={locale}
              onPress={() => {
                home.guard.viewerActed();
                onGenre(selected ? null : id);
              }}
            />
          ))}
        </Strip>
      </FocusZone>
    </PlacedRow>
  );
}

/** As high as the rail whose place it takes. */
function StateRow(props: RowProps<TvStateRow> & Pick<RowActions, "onRetryRow" | "onRetryScreen">) {
  const { row, index, home, precedenceOf, onRetryRow, onRetryScreen } = props;
  const { id, title, sectionType, shape, state, rowKey } = row;
  const theme = useTheme();
  return (
    <TvRailFrame
      title={title}
      testID={`tv-home-section-${sectionType}-${state}`}
      onLayout={({ nativeEvent }) =>
        home.controller.rowLayout(id, nativeEvent.layout.y, nativeEvent.layout.height)
      }
    >
      <View style={{ height: tvCardSize(shape, theme).height + tvCardLabel(shape, theme).reserve }}>
        <TvStateTile
          {...home.propsOf({ target: "rowState", row: index }, precedenceOf(0))}
          row={row}
          onRetry={() => (rowKey === undefined ? onRetryScreen() : onRetryRow(rowKey))}
        />
      </View>
    </TvRailFrame>
  );
}

function FilterEmptyRow(props: RowProps<RowOf<"filter-empty">> & Pick<RowActions, "onGenre">) {
  const { row, home, precedenceOf, onGenre } = props;
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { type } = useTvType();
  return (
    <PlacedRow id={row.id} home={home}>
      <View testID="tv-home-filter-empty" style={styles.notice}>
        <Text style={[type("tv_body"), { color: c.muted }]}>
          {t("home.filterEmpty", { genre: row.genre })}
        </Text>
        <TvButton
          {...home.propsOf({ target: "filterAll" }, precedenceOf(0))}
          label={t("home.chipAll")}
          lang={locale}
          onPress={() => onGenre(null)}
        />
      </View>
    </PlacedRow>
  );
}

interface HomeRowProps extends RowActions {
  row: TvHomeRow;
  index: number;
  drawn: boolean;
  /** The column of the element that has focus first, if this row has it. */
  firstCol: number | undefined;
  precedence: Precedence;
  home: HomeFocus;
}

const HomeRow = memo(function HomeRow({ row, drawn, firstCol, precedence, ...props }: HomeRowProps) {
  const precedenceOf = (col: number) => (firstCol === col ? precedence : undefined);
  switch (row.kind) {
    case "rail": {
      const { index, home, onOpen } = props;
      return <TvRail {...{ row, index, drawn, firstCol, precedence, home, onOpen }} />;
    }
    case "chips":
      return <ChipsRow row={row} precedenceOf={precedenceOf} {...props} />;
    case "unavailable":
      return <StateRow row={row} precedenceOf={precedenceOf} {...props} />;
    case "filter-empty":
      return <FilterEmptyRow row={row} precedenceOf={precedenceOf} {...props} />;
  }
});

interface TvHomeRowsProps extends RowActions {
  layout: TvHomeLayout;
  precedence: Precedence;
  home: HomeFocus;
}

export function TvHomeRows({ layout, precedence, ...props }: TvHomeRowsProps) {
  const { rows, initial } = layout;
  const waiting = useWaitingRows(rows);
  const firstRow = initial ? rowOf(layout, initial) : undefined;
  return rows.map((row, index) => (
    <HomeRow
      key={row.id}
      row={row}
      index={index}
      drawn={!waiting.includes(row.id)}
      firstCol={initial && index === firstRow ? colOf(initial) : undefined}
      // The other rows don't use it, and needn't re-render when it ends.
      precedence={index === firstRow ? precedence : undefined}
      {...props}
    />
  ));
}

const styles = StyleSheet.create({
  /** The row leaves the room around the chips. */
  chips: { marginVertical: 0 },
  notice: {
    alignItems: "flex-start",
    gap: tokens.space[6],
    paddingHorizontal: tokens.space[24],
    paddingVertical: tokens.space[8],
  },
});
