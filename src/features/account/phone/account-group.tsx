import { Children, Fragment, type ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { inReadingDirection } from "vyx-common/i18n";
import { errorText } from "vyx-common/models/service";
import { useI18n } from "../../../app/locale-provider";
import { Button } from "../../../ui/controls/button";
import { Icon, type IconName } from "../../../ui/controls/icon";
import { Spinner } from "../../../ui/status/spinner";
import { useTryAgain } from "../../../ui/status/use-try-again";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import type { LoadSlot } from "../load-slot";

interface AccountGroupProps {
  title: string;
  testID?: string;
  children: ReactNode;
}

/** A titled block of the account page. */
export function AccountGroup({ title, testID, children }: AccountGroupProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <View testID={testID} style={styles.group}>
      <Text accessibilityRole="header" style={[typeStyle(locale, "rail_title"), { color: c.ink }]}>
        {title}
      </Text>
      {children}
    </View>
  );
}

/** Rows on a ground of their own, with a line between them. */
export function GroupCard({ children, padded = false }: { children: ReactNode; padded?: boolean }) {
  const { c } = useTheme();
  return (
    <View style={[styles.card, padded && styles.padded, { backgroundColor: c.raised, borderColor: c.line }]}>
      {Children.toArray(children).map((row, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the line goes with its place.
        <Fragment key={index}>
          {index > 0 && !padded && <View style={[styles.rule, { backgroundColor: c.line }]} />}
          {row}
        </Fragment>
      ))}
    </View>
  );
}

export function Caption({ children, testID }: { children: string | null; testID?: string }) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <Text testID={testID} style={[typeStyle(locale, "caption"), { color: c.muted }]}>
      {children && inReadingDirection(children, locale)}
    </Text>
  );
}

interface RowTextsProps {
  title: string;
  meta: string;
  oneLine?: boolean;
}

export function RowTexts({ title, meta, oneLine = false }: RowTextsProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <View style={styles.texts}>
      <Text numberOfLines={oneLine ? 1 : undefined} style={[typeStyle(locale, "body"), { color: c.ink }]}>
        {title}
      </Text>
      <Caption>{meta}</Caption>
    </View>
  );
}

interface ListRowProps extends RowTextsProps {
  icon: IconName;
  testID: string;
  /** The row's buttons. */
  children?: ReactNode;
}

export function ListRow({ icon, testID, children, ...texts }: ListRowProps) {
  const { c } = useTheme();
  return (
    <View testID={testID} style={styles.row}>
      <Icon name={icon} color={c.muted} />
      <RowTexts {...texts} oneLine />
      {children}
    </View>
  );
}

interface LoadedProps<Data> {
  slot: LoadSlot<Data>;
  onRetry: () => void;
  /** Test ID of the error message. */
  failureID: string;
  children: (data: Data) => ReactNode;
}

/** Renders the loaded data, or a spinner or the error in its place. */
export function Loaded<Data>({ slot, onRetry, failureID, children }: LoadedProps<Data>) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const tryAgain = useTryAgain(onRetry, "account.retry");
  if (slot.loading) return <Spinner />;
  if (slot.data !== null) return children(slot.data);
  return (
    <View testID={failureID} style={styles.failure}>
      <Text style={[typeStyle(locale, "body"), { color: c.danger }]}>
        {slot.error ? errorText(t, slot.error) : t("account.loadFailed")}
      </Text>
      <Button variant="secondary" size="sm" {...tryAgain} />
    </View>
  );
}

const ROW_HEIGHT = 64;

const styles = StyleSheet.create({
  group: { gap: tokens.space[3], paddingHorizontal: tokens.space[4] },
  card: { paddingHorizontal: tokens.space[4], borderWidth: 1, borderRadius: tokens.radius.lg },
  padded: { gap: tokens.space[3], paddingVertical: tokens.space[4] },
  rule: { height: 1 },
  texts: { flex: 1, gap: tokens.space[1] },
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[3],
    minHeight: ROW_HEIGHT,
    paddingVertical: tokens.space[2],
  },
  failure: { alignItems: "flex-start", gap: tokens.space[3] },
});

/** For rows that can be pressed. */
export const rowStyle = styles.row;
