import {
  createNavigationContainerRef,
  NavigationContainer,
  type NavigationState,
  type ParamListBase,
  type PartialState,
} from "@react-navigation/native";
import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { act } from "react";
import { expect, test, vi } from "vitest";
import { peekPendingIntent, savePendingPlay } from "../../app/session/pending-intents";
import { draw } from "../../testing/render";
import { useLeaving } from "./use-leaving";

const session = vi.hoisted(() => ({ me: null as { signedIn: boolean } | null }));
vi.mock("../../app/session/session-provider", () => ({ useSession: () => session.me }));

const Stack = createNativeStackNavigator<ParamListBase>();

function SignIn() {
  useLeaving();
  return null;
}

const onlyRoute = (name: string) => ({ index: 0, routes: [{ name }] }) as PartialState<NavigationState>;

test.each([
  { way: "the system's Back", signedIn: false, gone: true },
  { way: "the browser's history", signedIn: false, resetTo: "Title", gone: true },
  { way: "a new start of it", signedIn: false, resetTo: "SignIn", gone: false },
  { way: "an account", signedIn: true, resetTo: "Title", gone: false },
])("a held play ends with $way: $gone", async ({ signedIn, resetTo, gone }) => {
  session.me = { signedIn };
  savePendingPlay({ name: "Player", params: { titleId: "t1" } });
  const navigation = createNavigationContainerRef<ParamListBase>();
  const { unmount } = await draw(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Title">{() => null}</Stack.Screen>
        <Stack.Screen name="SignIn" component={SignIn} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(async () => navigation.navigate("SignIn"));
  await act(async () => (resetTo ? navigation.resetRoot(onlyRoute(resetTo)) : navigation.goBack()));
  expect(peekPendingIntent() === null).toBe(gone);
  await unmount();
});
