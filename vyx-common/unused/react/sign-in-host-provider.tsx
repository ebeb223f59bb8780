import { createContext, type ReactNode, useContext } from "react";
import { useRequired } from "../../react/use-required";

/** Where the library's sign-in functions find the way to the sign-in screen. */
export interface SignInHost {
  /** The in-app path on show. */
  currentPath(): string;
  openSignIn(options: { returnTo: string; replace?: boolean }): void;
}

const SignInHostContext = createContext<SignInHost | null>(null);

export const SignInHostProvider = ({ host, children }: { host: SignInHost; children?: ReactNode }) => (
  <SignInHostContext value={host}>{children}</SignInHostContext>
);

export const useSignInHost = () => useRequired(SignInHostContext, "sign-in hooks outside SignInHostProvider");
export const useOptionalSignInHost = () => useContext(SignInHostContext);
