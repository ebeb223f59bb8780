import { BaseLoader, type FragmentLoaderContext, type LoaderContext } from "hls.js";
import { createListeners, type Unsubscribe } from "vyx-common/models/ports";
import type { SegmentReport, SegmentRequest } from "./segment-worker";

let worker: Worker | undefined;
const workerFailures = createListeners();

/** One serves every stream. One whose script didn't arrive is replaced at the next request. */
export function segmentWorker(): Worker {
  if (worker) return worker;
  worker = new Worker(new URL("./segment-worker", window.location.href));
  worker.onerror = () => {
    worker = undefined;
    workerFailures.emit();
  };
  return worker;
}

function requestOf({ url, headers, rangeStart = 0, rangeEnd }: LoaderContext): SegmentRequest {
  return { url, headers: { ...headers, ...(rangeEnd && { Range: `bytes=${rangeStart}-${rangeEnd - 1}` }) } };
}

/** Has the worker fetch one segment. The stream library decides on retries. */
export class SegmentLoader extends BaseLoader {
  override context: FragmentLoaderContext | null = null;
  private port?: MessagePort;
  private stopWatchingWorker?: Unsubscribe;

  protected loadInternal() {
    if (!this.context || !this.config) return;
    const { port1, port2 } = new MessageChannel();
    this.port = port1;
    port1.onmessage = ({ data }) => this.hear(data);
    segmentWorker().postMessage(requestOf(this.context), [port2]);
    this.stopWatchingWorker = workerFailures.add(() =>
      this.hear({ kind: "failed", status: 0, text: "No worker" }),
    );
    const { maxTimeToFirstByteMs, maxLoadTimeMs } = this.config.loadPolicy;
    this.giveUpAfter(Math.min(maxTimeToFirstByteMs, maxLoadTimeMs));
  }

  private hear(report: SegmentReport) {
    const { stats, context, config, callbacks } = this;
    if (!context || !config || !callbacks) return;
    if (report.kind === "failed") {
      this.hangUp();
      return callbacks.onError({ code: report.status, text: report.text }, context, null, stats);
    }
    if (stats.loading.first === 0) {
      stats.loading.first = performance.now();
      this.giveUpAfter(config.loadPolicy.maxLoadTimeMs);
    }
    // By these the library sees that a segment won't come in time, and turns to a smaller picture.
    if (report.kind === "progress") {
      stats.loaded = report.loaded;
      stats.total = report.total;
      return;
    }
    this.hangUp();
    stats.loaded = stats.total = report.data.byteLength;
    stats.loading.end = performance.now();
    callbacks.onSuccess({ url: report.url, code: report.status, data: report.data }, stats, context, null);
  }

  /** Counted from the request. */
  private giveUpAfter(ms: number) {
    clearTimeout(this.requestTimeout);
    const left = this.stats.loading.start + ms - performance.now();
    this.requestTimeout = window.setTimeout(() => this.loadtimeout(), left);
  }

  private hangUp() {
    clearTimeout(this.requestTimeout);
    this.stopWatchingWorker?.();
    if (this.port) this.port.onmessage = null;
    this.port?.close();
    this.port = undefined;
  }

  protected abortInternal() {
    if (!this.port) return;
    this.stats.aborted = true;
    this.port.postMessage("abort");
    this.hangUp();
  }

  protected resetInternalLoader() {}
  protected getNetworkDetails = () => null;
  getCacheAge = () => null;
  getResponseHeader = () => null;
}
