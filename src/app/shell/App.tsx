import { useEffect, useState } from "react";
import { loadFonts } from "../../platform/window/fonts";
import { initNavigationBar } from "../../platform/window/navigation-bar";
import { hideSplash, holdSplash } from "../../platform/window/splash";
import { lockPortrait } from "../../platform/window/window-orientation";
import { FONTS } from "../launch/launch-fonts";
import { markFirstRender, markFontsDone } from "../startup";
import { type Booted, boot } from "./boot";
import { Shell } from "./shell";

holdSplash().catch(() => {});
lockPortrait();
initNavigationBar();

// A root component may mount twice, the process starts once.
let booting: Promise<Booted | null> | undefined;

/** Shows nothing, and so leaves the splash, until the start has what the first screen needs. */
export function App() {
  markFirstRender();
  const [booted, setBooted] = useState<Booted | null>(null);

  useEffect(() => {
    loadFonts(FONTS).then(markFontsDone, markFontsDone);
    booting ??= boot();
    // The splash stays: viewers can't mend a build, its developers read why.
    booting.then(setBooted, (error) => console.error(error));
  }, []);

  useEffect(() => {
    if (booted) hideSplash().catch(() => {});
  }, [booted]);

  return booted && <Shell {...booted} />;
}
