export async function lightTap(): Promise<void> {}
