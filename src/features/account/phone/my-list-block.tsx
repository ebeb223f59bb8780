import { StyleSheet, Text, View } from "react-native";
import { cardFor, type ServedRow, withLocalModel } from "vyx-common/models/my-stuff";
import { useLocalModel } from "../../../app/local-first/local-first";
import { useI18n } from "../../../app/locale-provider";
import { usePlay } from "../../../app/session/play-gate";
import { withAppTarget } from "../../../nav/app-target";
import { Rail } from "../../../ui/cards/rail";
import { Button } from "../../../ui/controls/button";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { LIST_LIMIT } from "../account-store";
import { AccountGroup, Loaded } from "./account-group";
import type { GroupProps } from "./use-account-page";

function ListRail({ page, row }: GroupProps & { row: ServedRow }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const marks = useLocalModel();
  const open = usePlay();
  // What was added or removed a moment ago may not have reached the service.
  const { items } = withLocalModel("list", row, marks);
  if (items.length === 0) {
    return (
      <AccountGroup title={t("account.myList")}>
        <Text testID="account-mylist-empty" style={[typeStyle(locale, "body"), { color: c.muted }]}>
          {t("account.myListEmpty")}
        </Text>
      </AccountGroup>
    );
  }
  return (
    <Rail
      rail={{
        id: "account-mylist",
        testID: "account-mylist-rail",
        title: t("account.myList"),
        shape: "portrait-128",
        items: items.slice(0, LIST_LIMIT).map((item) => withAppTarget(cardFor(item, "list", locale, t))),
        more: { label: t("account.seeAll") },
      }}
      onItem={({ target }) => open(target)}
      onMore={() => page.navigate("MyStuff")}
    />
  );
}

/** The start of the viewer's list, and the way to all of it. */
export function MyListBlock({ page }: GroupProps) {
  const { t } = useI18n();
  const { myList, reload, navigate } = page;
  return (
    <View testID="account-mylist" style={styles.block}>
      {myList.data ? (
        <ListRail page={page} row={myList.data} />
      ) : (
        <AccountGroup title={t("account.myList")}>
          <Loaded slot={myList} onRetry={reload} failureID="account-mylist-error">
            {() => null}
          </Loaded>
        </AccountGroup>
      )}
      <View style={styles.more}>
        <Button
          testID="account-my-stuff"
          label={t("account.myStuff")}
          variant="secondary"
          onPress={() => navigate("MyStuff")}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: tokens.space[4] },
  more: { paddingHorizontal: tokens.space[4] },
});
