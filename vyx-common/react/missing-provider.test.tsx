import { renderToString } from "react-dom/server";
import { expect, it } from "vitest";
import { useSignInHost } from "../unused/react/sign-in-host-provider";
import { useApi, useOptionalApi } from "./api-provider";
import { useAuthFlow } from "./auth-flow-provider";
import { useSwitch } from "./config-provider";
import { useConsent } from "./consent-provider";
import { useT } from "./i18n-provider";
import { useLocalFirst } from "./local-first-provider";
import { usePorts } from "./ports-provider";
import { useActiveProfile, useOptionalSession } from "./session-provider";

const Screen = ({ useIt }: { useIt: () => unknown }) => String(useIt());

it.each([
  ["usePorts outside PortsProvider", usePorts],
  ["useApi outside ApiProvider", useApi],
  ["useI18n outside I18nProvider", useT],
  ["useConfig outside ConfigProvider", () => useSwitch("watch.guest")],
  ["useSession outside SessionProvider", useActiveProfile],
  ["useConsent outside ConsentProvider", useConsent],
  ["useAuthFlow outside AuthFlowProvider", useAuthFlow],
  ["useLocalFirst needs a LocalFirstProvider", useLocalFirst],
  ["sign-in hooks outside SignInHostProvider", useSignInHost],
])("says '%s'", (message, useIt) => {
  expect(() => renderToString(<Screen useIt={useIt} />)).toThrow(message);
});

it("does without an optional provider", () => {
  expect(renderToString(<Screen useIt={useOptionalApi} />)).toBe("null");
  expect(renderToString(<Screen useIt={useOptionalSession} />)).toBe("null");
});
