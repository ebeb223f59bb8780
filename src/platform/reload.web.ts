export async function reloadApp(reason: string, path?: string): Promise<void> {
  console.debug("[reload] %s", reason);
  if (path) location.replace(path);
  else location.reload();
}
