import { existsSync } from "node:fs";
import { join } from "node:path";
import { loadImage } from "@napi-rs/canvas";
import type { ContentRelease, ReleaseTitle } from "vyx-common/models/content";
import { CLOCK_LEFT, CLOCK_TOP } from "./clock";
import { paint, write } from "./easel";
import { PICTURE } from "./encode";

const LABEL = { size: 28, letterWidth: 0.6 * 28, height: 44, padding: 10 };

const streamOf = (url = "") => url.split("/").at(-2) ?? "";

/** The titles that play a stream, themselves or with an episode. */
export function titlesOf({ titles, episodes }: ContentRelease, stream: string): ReleaseTitle[] {
  const series = Object.values(episodes)
    .filter((episode) => streamOf(episode.stream?.hls) === stream)
    .map((episode) => titles[episode.series]);
  const films = Object.values(titles).filter((title) => streamOf(title.stream?.hls) === stream);
  return [...new Set([...films, ...series])].filter((title) => title !== undefined);
}

/** The file of the artwork to show, for a stream that belongs to one title alone. */
export function artOf(release: ContentRelease, stream: string, mediaDir: string): string | undefined {
  const [title, ...others] = titlesOf(release, stream);
  const image = release.art[title?.art.hero16x9 ?? ""]?.["16x9-1280"];
  if (others.length > 0 || !image) return undefined;
  const file = join(mediaDir, new URL(image.url).pathname.replace("/media/", ""));
  return existsSync(file) ? file : undefined;
}

/** What shows behind a stream's clock: its artwork or a colour of its own, some of them bright, with its name. */
export async function drawCard(name: string, index: number, art?: string): Promise<Buffer> {
  const image = art && (await loadImage(art));
  return paint((brush) => {
    brush.fillStyle = `hsl(${index * 47}, 45%, ${index % 3 === 0 ? 78 : 24}%)`;
    brush.fillRect(0, 0, PICTURE.width, PICTURE.height);
    if (image) brush.drawImage(image, 0, 0, PICTURE.width, PICTURE.height);
    const top = CLOCK_TOP - LABEL.height;
    brush.fillStyle = "black";
    brush.fillRect(CLOCK_LEFT, top, name.length * LABEL.letterWidth + 2 * LABEL.padding, LABEL.height);
    write(brush, name, {
      x: CLOCK_LEFT + LABEL.padding,
      y: top + LABEL.height * 0.7,
      size: LABEL.size,
      colour: "white",
      family: "ibm-plex-mono",
    });
  });
}
