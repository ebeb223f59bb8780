export { TvSignIn } from "./tv-sign-in";
export { TvSignInCode } from "./tv-sign-in-code";
