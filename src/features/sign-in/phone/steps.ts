export { AuthError } from "./auth-error";
export { CreateAccount } from "./create-account";
export { Passkey } from "./passkey";
export { Password } from "./password";
export { ResetPassword } from "./reset-password";
export { SignIn } from "./sign-in";
export { Verify } from "./verify";
