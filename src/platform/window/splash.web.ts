// The page shows its splash from the first byte until told otherwise.
export async function holdSplash(): Promise<void> {}

export async function hideSplash(): Promise<void> {
  document.getElementById("splash")?.remove();
}
