/** What the application's own runtime complained about. */
export interface Report {
  /** Errors that nobody caught: a device closes the application. */
  crashes: string[];
  /** What was logged as a warning or an error. */
  warnings: string[];
}

const WARNING = 2;

/** What React Native logs on every device, whatever the application does. */
const USUAL = /Could not access feature flag/;

export function createReport() {
  const report: Report = { crashes: [], warnings: [] };
  const textOf = (error: unknown) => (error instanceof Error && error.stack ? error.stack : String(error));

  const reporter = {
    report,
    crash: (error: unknown) => void report.crashes.push(textOf(error)),
    warn(text: string) {
      if (!USUAL.test(text)) report.warnings.push(text);
    },
    log(text: string, level: number) {
      if (level >= WARNING) reporter.warn(text);
    },
    /** Runs a callback of the application as the platform does: what it throws ends nobody else. */
    guard(task: () => void) {
      try {
        task();
      } catch (error) {
        reporter.crash(error);
      }
    },
  };
  Object.assign(globalThis, { nativeLoggingHook: reporter.log });
  return reporter;
}

export type Reporter = ReturnType<typeof createReport>;
