import { type Folder, type FolderPlace, partName } from "./folder";

export type { Folder, FolderPlace };

interface MovableFile extends FileSystemFileHandle {
  move(name: string): Promise<void>;
}

const isMissing = (error: unknown) => error instanceof DOMException && error.name === "NotFoundError";

async function openDirectory(place: FolderPlace, name: string): Promise<FileSystemDirectoryHandle> {
  const root = await navigator.storage.getDirectory();
  const parent = await root.getDirectoryHandle(place, { create: true });
  return parent.getDirectoryHandle(name, { create: true });
}

export function openFolder(place: FolderPlace, name: string): Folder {
  const held = new Map<string, { url: string; modifiedAt: number }>();

  const directory = () => openDirectory(place, name);

  function release(fileName: string) {
    const file = held.get(fileName);
    if (file) URL.revokeObjectURL(file.url);
    held.delete(fileName);
  }

  function hold(fileName: string, file: File) {
    if (held.get(fileName)?.modifiedAt === file.lastModified) return;
    release(fileName);
    held.set(fileName, { url: URL.createObjectURL(file), modifiedAt: file.lastModified });
  }

  async function move(from: string, to: string) {
    const folder = await directory();
    const handle = (await folder.getFileHandle(from)) as MovableFile;
    await handle.move(to);
    release(from);
    release(to);
    hold(to, await handle.getFile());
  }

  async function write(fileName: string, bytes: Uint8Array<ArrayBuffer>) {
    const part = await (await directory()).getFileHandle(partName(fileName), { create: true });
    const writable = await part.createWritable();
    await writable.write(bytes);
    await writable.close();
    await move(partName(fileName), fileName);
  }

  return {
    async names() {
      const names: string[] = [];
      for await (const entry of (await directory()).values()) {
        if (entry.kind !== "file") continue;
        hold(entry.name, await entry.getFile());
        names.push(entry.name);
      }
      return names;
    },
    async size(fileName) {
      try {
        const file = await (await (await directory()).getFileHandle(fileName)).getFile();
        hold(fileName, file);
        return file.size;
      } catch (error) {
        if (isMissing(error)) return 0;
        throw error;
      }
    },
    write,
    async download(url, fileName) {
      const response = await fetch(url);
      if (!response.ok) throw new Error(`download failed with ${response.status}: ${url}`);
      await write(fileName, new Uint8Array(await response.arrayBuffer()));
    },
    rename: move,
    async remove(fileName) {
      await (await directory()).removeEntry(fileName);
      release(fileName);
    },
    uri: (fileName) => held.get(fileName)?.url ?? "",
  };
}
