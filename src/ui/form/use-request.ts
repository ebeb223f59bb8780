import { useRef, useState } from "react";
import type { Translate } from "vyx-common/i18n";
import { errorText } from "vyx-common/models/service";
import { useI18n } from "../../app/locale-provider";

interface RequestState<Kind> {
  /** The request in progress. */
  busy: Kind | null;
  /** Why the last request failed. */
  error: string | undefined;
}

/** Runs a form's requests one at a time: what is pressed meanwhile does nothing. */
export function useRequest<Kind extends string>(
  textOf: (t: Translate, error: unknown) => string = errorText,
) {
  const { t } = useI18n();
  // A second press may come before the first has been drawn.
  const running = useRef(false);
  const [state, setState] = useState<RequestState<Kind>>({ busy: null, error: undefined });

  async function run(kind: Kind, request: () => Promise<unknown>): Promise<void> {
    if (running.current) return;
    running.current = true;
    setState({ busy: kind, error: undefined });
    const error = await request().then(
      () => undefined,
      (failure: unknown) => textOf(t, failure),
    );
    running.current = false;
    setState({ busy: null, error });
  }

  const setError = (error: string | undefined) => setState((current) => ({ ...current, error }));
  return { ...state, run, setError };
}
