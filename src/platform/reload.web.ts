export async function reloadApp(reason: string): Promise<void> {
  console.debug("[reload] %s", reason);
  location.reload();
}
