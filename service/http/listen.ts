import { createServer, type RequestListener } from "node:http";
import type { AddressInfo } from "node:net";

// Longer than any poll of the client, so that it never writes to a connection that is being closed.
const KEEP_ALIVE_MS = 60_000;
/** Room for the address of a search for a whole page of text. */
const MAX_HEADER_BYTES = 256 * 1024;

export interface Listening {
  port: number;
  close(): Promise<void>;
}

/** Port 0 takes any free one. Closing also ends requests without a response yet. */
export function listen(port: number, listener: RequestListener): Promise<Listening> {
  const server = createServer({ keepAliveTimeout: KEEP_ALIVE_MS, maxHeaderSize: MAX_HEADER_BYTES }, listener);
  return new Promise((resolve, reject) => {
    server.once("error", (error: NodeJS.ErrnoException) =>
      reject(error.code === "EADDRINUSE" ? new Error(`Port ${port} is taken by another program`) : error),
    );
    server.listen(port, () => {
      resolve({
        port: (server.address() as AddressInfo).port,
        close: () =>
          new Promise((closed) => {
            server.close(() => closed());
            server.closeAllConnections();
          }),
      });
    });
  });
}
