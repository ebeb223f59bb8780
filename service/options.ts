import { type ParseArgsConfig, parseArgs } from "node:util";

export interface ServiceOptions {
  /** 0 takes any free port. */
  apiPort?: number;
  mediaPort?: number;
  clientPort?: number;
  /** The built client. */
  clientDir?: string;
  /** Another server has the client. */
  noClient?: boolean;
  /** The generated content release. */
  releaseFile?: string;
  /** Generated artwork and streams. */
  mediaDir?: string;
  /** Keeps accounts and what viewers did over restarts. */
  stateFile?: string;
  /** The clock, for tests. */
  now?: () => number;
}

const PORT = /^\d{1,5}$/;

const SETTINGS = {
  "api-port": "apiPort",
  "media-port": "mediaPort",
  "client-port": "clientPort",
  "client-dir": "clientDir",
  "release-file": "releaseFile",
  "media-dir": "mediaDir",
  "state-file": "stateFile",
} as const;

/**
 * Each setting is an argument, as `--api-port 3190`, or an environment variable, as `API_PORT=3190`. `--no-client` is an
 * argument only.
 */
export function readOptions(args: readonly string[], environment: NodeJS.ProcessEnv): ServiceOptions {
  const names = Object.keys(SETTINGS) as (keyof typeof SETTINGS)[];
  const options: ParseArgsConfig["options"] = { "no-client": { type: "boolean" } };
  for (const name of names) options[name] = { type: "string" };
  const { values } = parseArgs({ args: [...args], options });
  const result: Record<string, string | number | boolean> = values["no-client"] ? { noClient: true } : {};
  for (const name of names) {
    const value = values[name] ?? environment[name.toUpperCase().replaceAll("-", "_")];
    if (value === undefined || value === "") continue;
    if (name.endsWith("-port") && !PORT.test(String(value)))
      throw new Error(`--${name} takes a port, not "${value}"`);
    result[SETTINGS[name]] = name.endsWith("-port") ? Number(value) : String(value);
  }
  return result;
}
