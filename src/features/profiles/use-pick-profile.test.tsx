import {
  createNavigationContainerRef,
  NavigationContainer,
  type ParamListBase,
} from "@react-navigation/native";
import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { act } from "react";
import { expect, test, vi } from "vitest";
import { ApiError, type Profile } from "vyx-common/models/service";
import { endSignIn } from "../../app/session/guest-place";
import { useGateNavigation } from "../../app/session/sign-in-gates";
import { draw } from "../../testing/render";
import { useLeave } from "./phone/use-leave";
import { useOpenProfile } from "./use-pick-profile";

const selectProfile = () => Promise.reject(new ApiError(403, "PIN_REQUIRED"));
vi.mock("../../app/session/session-provider", () => ({
  // The service is silent when the account is read again.
  useSessionState: () => ({ activeProfile: null, selectProfile, refresh: () => new Promise(() => {}) }),
}));

const Stack = createNativeStackNavigator<ParamListBase>();

/** What the screen of a profile does once the service has responded. */
let respond: Record<"saved" | "opened" | "needsPin", () => unknown>;

function ProfileScreen() {
  const navigation = useGateNavigation();
  const leave = useLeave();
  const open = useOpenProfile(navigation);
  respond = {
    saved: leave,
    opened: () => endSignIn(navigation),
    needsPin: () => open({ id: "p1", kind: "adult", hasPin: false } as Profile),
  };
  return null;
}

test.each([
  ["saved", "Title"],
  ["opened", "Tabs"],
  ["needsPin", "ProfilePin"],
] as const)("a late response (%s) moves only a viewer who is still there", async (response, leadsTo) => {
  const navigation = createNavigationContainerRef<ParamListBase>();
  const { unmount } = await draw(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        {["Tabs", "Title", "ProfilePin"].map((name) => (
          <Stack.Screen key={name} name={name}>
            {() => null}
          </Stack.Screen>
        ))}
        <Stack.Screen name="ProfileEdit" component={ProfileScreen} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  async function endsAt({ hasLeft }: { hasLeft: boolean }) {
    const routes = [{ name: "Tabs" }, { name: "Title" }, { name: "ProfileEdit" }];
    await act(async () => navigation.resetRoot({ index: 2, routes }));
    if (hasLeft) await act(async () => navigation.goBack());
    await act(async () => void (await respond[response]()));
    return navigation.getCurrentRoute()?.name;
  }
  expect(await endsAt({ hasLeft: false })).toBe(leadsTo);
  expect(await endsAt({ hasLeft: true })).toBe("Title");
  await unmount();
});
