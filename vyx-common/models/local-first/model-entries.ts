import type { LocalModel, Mark, Progress, Target } from "./local-model";

export type Held = Mark | Progress;
export type Choice = (held: Held, itemId: string, kind: Target["kind"]) => boolean;

/** The model with each entry as `change` returns it, and without those for which it returns nothing. */
export function changeEntries(
  { myList, favourite, like, progress }: LocalModel,
  change: <Entry extends Held>(entry: Entry, itemId: string, kind: Target["kind"]) => Entry | undefined,
): LocalModel {
  const each = <Entry extends Held>(
    kind: Target["kind"],
    entries: Readonly<Record<string, Entry>>,
  ): Record<string, Entry> =>
    Object.fromEntries(
      Object.entries(entries).flatMap(([itemId, entry]) => {
        const next = change(entry, itemId, kind);
        return next ? [[itemId, next]] : [];
      }),
    );
  return {
    myList: each("myList", myList),
    favourite: each("favourite", favourite),
    like: each("like", like),
    progress: each("progress", progress),
  };
}

export const onlyEntries = (model: LocalModel, wanted: Choice): LocalModel =>
  changeEntries(model, (entry, itemId, kind) => (wanted(entry, itemId, kind) ? entry : undefined));

export const isEmptyModel = (model: LocalModel): boolean =>
  Object.values(model).every((entries) => Object.keys(entries).length === 0);
