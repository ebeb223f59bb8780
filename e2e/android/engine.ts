import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { createContext, runInContext, Script } from "node:vm";
import { buildSync } from "esbuild";
import type { Device } from "./device";
import type { Host, HttpRequest, HttpResponse } from "./device/host";

/** A response that takes longer than this is one that the application has to wait for, or to give up. */
const PATIENCE_MS = 2000;

/** Takes away what the engine of a device doesn't have. */
const AS_ON_DEVICES = `
  delete globalThis.console;
  delete globalThis.Iterator;
  delete Array.fromAsync;
  delete Object.groupBy;
  delete Map.groupBy;
  delete Array.prototype.toSorted;
  const iterators = Object.getPrototypeOf(Object.getPrototypeOf([].values()));
  for (const name of Object.getOwnPropertyNames(iterators)) if (name !== "constructor") delete iterators[name];
  globalThis.HermesInternal = {
    hasPromise: () => true,
    enablePromiseRejectionTracker() {},
    useEngineQueue: () => true,
  };
`;

let deviceScript: Script | undefined;
const bundles = new Map<string, Script>();

function compileDevice(): Script {
  const { outputFiles } = buildSync({
    entryPoints: ["e2e/android/device/index.ts"],
    bundle: true,
    write: false,
    format: "iife",
    target: "es2022",
  });
  return new Script(outputFiles[0]?.text ?? "", { filename: "device.js" });
}

function compileBundle(file: string, withAddresses: (text: string) => string): Script {
  const script =
    bundles.get(file) ?? new Script(withAddresses(readFileSync(file, "utf8")), { filename: file });
  bundles.set(file, script);
  return script;
}

const nextTurn = () => new Promise<void>((resolve) => setImmediate(resolve));

/** Sends the device's requests, and knows which of them still wait for a response. */
function createNetwork() {
  const answering = new Set<Promise<unknown>>();

  function awaited<Response>(response: Promise<Response>): Promise<Response> {
    const patience = new Promise((resolve) => setTimeout(resolve, PATIENCE_MS).unref());
    const answered: Promise<unknown> = Promise.race([response, patience])
      .catch(() => {})
      .finally(() => answering.delete(answered));
    answering.add(answered);
    return response;
  }

  async function request({ url, method, headers, body }: HttpRequest): Promise<HttpResponse> {
    const connection = new AbortController();
    const response = await fetch(url, {
      method,
      headers: headers.map(([name, value]): [string, string] => [name, value]),
      body: body && new Uint8Array(body),
      signal: connection.signal,
    });
    const reader = response.body?.getReader();
    return {
      status: response.status,
      headers: [...response.headers],
      read: () => awaited(Promise.resolve(reader?.read()).then((part) => part?.value)),
      close: () => connection.abort(),
    };
  }

  return {
    send: (sent: HttpRequest) => awaited(request(sent)),
    async idle() {
      await nextTurn();
      while (answering.size > 0) {
        await Promise.race(answering);
        await nextTurn();
      }
    },
  };
}

export interface EngineOptions {
  settings: Host["settings"];
  bundle: string;
  /** Leads the addresses of the build to the service that runs. */
  withAddresses(text: string): string;
}

/** A JavaScript engine of its own, with a simulated device around the application's bundle. */
export function startEngine({ settings, bundle, withAddresses }: EngineOptions): Device {
  const host: Host = {
    ...createNetwork(),
    settings,
    startedAtMs: Date.now(),
    sha256: (bytes) => createHash("sha256").update(bytes).digest(),
    encode: (text) => Buffer.from(text),
    decode: (bytes) => Buffer.from(bytes).toString(),
  };
  const context = createContext({ host });
  runInContext(AS_ON_DEVICES, context);
  deviceScript ??= compileDevice();
  deviceScript.runInContext(context);
  compileBundle(bundle, withAddresses).runInContext(context);
  return context.device as Device;
}
