/** Files that stay on the device, under one folder of its cache or its documents. */
export type FolderPlace = "cache" | "documents";

export interface Folder {
  names(): Promise<string[]>;
  /** 0 when there is no such file. */
  size(name: string): Promise<number>;
  /** Writes the whole file or leaves what was there. */
  write(name: string, bytes: Uint8Array<ArrayBuffer>): Promise<void>;
  download(url: string, name: string): Promise<void>;
  /** Takes the place of a file named `to`. */
  rename(from: string, to: string): Promise<void>;
  remove(name: string): Promise<void>;
  /** Where an image view draws the file from. Browsers know it once one of the operations above has met the file. */
  uri(name: string): string;
}

/** The name under which a file is written until it is whole. */
export const partName = (name: string): string => `${name}.part`;
