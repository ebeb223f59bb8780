import { type RouteName, STACK_ROUTES } from "./routes";

type Read = (text: string) => unknown;

const text: Read = (given) => given;

const number: Read = (given) => {
  const value = Number(given);
  return given.trim() && Number.isFinite(value) ? value : undefined;
};

const flag: Read = (given) => (given === "true" ? true : given === "false" ? false : undefined);

/** Opens a step of signing in. No address shows it: whoever has it can go on with that sign-in. */
const challenge: Read = (given) => given || undefined;

/**
 * What a link may say besides its path. The rest that a screen is handed stays inside the application: a sign-in under
 * way doesn't belong into addresses.
 */
const QUERY: Readonly<Partial<Record<RouteName, Readonly<Record<string, Read>>>>> = {
  SignIn: { mode: text, returnTo: text },
  Password: { challengeId: challenge },
  CreateAccount: { challengeId: challenge },
  ResetPassword: { challengeId: challenge },
  AuthError: { code: text },
  Profiles: { manage: flag },
  Player: { startSec: number, live: flag },
  LivePlayer: { slotId: text, startOver: flag },
  ProfileEdit: { profileId: text },
};

const READERS = new Map<string, Readonly<Record<string, Read>>>(
  STACK_ROUTES.map(({ name, params }) => [
    name,
    { ...QUERY[name], ...Object.fromEntries(params.map((param) => [param, text])) },
  ]),
);

type Params = Readonly<Record<string, unknown>>;

function readWith(name: string, params: Params, read: (reader: Read, value: unknown) => unknown) {
  const readers = READERS.get(name) ?? {};
  const known = Object.entries(params).flatMap(([param, value]) => {
    const reader = readers[param];
    const own = reader && read(reader, value);
    return own === undefined || own === null ? [] : [[param, own] as const];
  });
  return known.length > 0 ? Object.fromEntries(known) : undefined;
}

/** The parameters of a link as the route's screen expects them: texts of numbers become numbers, here and only here. */
export const paramsFromLink = (name: string, params: Params = {}): Params | undefined =>
  readWith(name, params, (reader, value) => (typeof value === "string" ? reader(value) : undefined));

/** Those of a route's parameters that its address shows. */
export const paramsForLink = (name: string, params: Params = {}): Params | undefined =>
  readWith(name, params, (reader, value) => (reader === challenge ? undefined : value));
