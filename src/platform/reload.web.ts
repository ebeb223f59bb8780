import type { NextStart } from "./reload";

export async function reloadApp(reason: string, { path }: NextStart = {}): Promise<void> {
  console.debug("[reload] %s", reason);
  if (path) location.replace(`/${path}`);
  else location.reload();
}
