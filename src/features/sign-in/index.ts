export { NewAccountJourney } from "./phone/new-account-journey";
export { SIGNIN_LAYOUT } from "./tv/sign-in-layout";
export type { VerifyParams } from "./verify-params";
