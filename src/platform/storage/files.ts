import { Directory, File, Paths } from "expo-file-system";
import { type Folder, type FolderPlace, partName } from "./folder";

export type { Folder, FolderPlace };

export function openFolder(place: FolderPlace, name: string): Folder {
  const directory = new Directory(place === "cache" ? Paths.cache : Paths.document, name);
  const file = (fileName: string) => new File(directory, fileName);

  // The system may clear its cache while the application runs, so the folder is made again whenever it is missing.
  const made = () => directory.create({ intermediates: true, idempotent: true });

  return {
    async names() {
      made();
      return directory.info().files ?? [];
    },
    size: async (fileName) => file(fileName).size ?? 0,
    async write(fileName, bytes) {
      made();
      const part = file(partName(fileName));
      part.write(bytes);
      await part.move(file(fileName), { overwrite: true });
    },
    async download(url, fileName) {
      made();
      await File.downloadFileAsync(url, file(fileName), { idempotent: true });
    },
    rename: (from, to) => file(from).move(file(to), { overwrite: true }),
    remove: async (fileName) => file(fileName).delete(),
    // A `File` would parse the address, which takes long for a screen full of pictures.
    uri: (fileName) => directory.uri + fileName,
  };
}
