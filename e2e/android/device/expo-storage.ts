/*
 * Keeps the application's key-value database, secure store and files in memory. The first two work
 * directly on maps of the caller, which can fill them beforehand and read them afterwards, while
 * each file system has a table of its own. Changes are made at once, and only the answers wait for
 * `soon`.
 */
import type { Clock } from "./clock";
import type { SharedObjectClasses } from "./shared-object";

/** The one table of `expo-sqlite/kv-store`, by the statements that it sends. */
export function createKeyValueDatabase({ soon }: Clock, stored: Map<string, string>) {
  class NativeStatement {
    sql = "";

    /**
     * The parameters are taken by position: the key at 0, the value at 1. Without a key nothing is
     * read or written.
     */
    runAsync(_database: unknown, { 0: key, 1: value }: Record<number, string>) {
      const held = key === undefined ? undefined : stored.get(key);
      const isRead = this.sql.startsWith("SELECT value");
      if (this.sql.startsWith("INSERT") && key !== undefined) stored.set(key, String(value));
      if (this.sql.startsWith("DELETE") && key !== undefined) stored.delete(key);
      // A row is an array of its columns: after an INSERT of "a" and "1", "SELECT value" for "a"
      // gives ["1"]. A missing key gives [].
      return soon({ changes: 1, firstRowValues: isRead && held !== undefined ? [held] : [] });
    }
    getColumnNamesAsync() {
      return soon(["value"]);
    }
    stepAsync() {
      // There is no further row, as `runAsync` has already handed over the first.
      return soon(null);
    }
    finalizeAsync() {
      return soon(undefined);
    }
  }
  class NativeDatabase {
    initAsync() {
      return soon(undefined);
    }
    execAsync() {
      return soon(undefined);
    }
    prepareAsync(statement: NativeStatement, sql: string) {
      // `runAsync` chooses what to do by this text, so a statement has to be prepared before it
      // runs.
      statement.sql = sql;
      return soon(undefined);
    }
  }
  return { NativeDatabase, NativeStatement, defaultDatabaseDirectory: "/data/SQLite" };
}

export function createSecureStore({ soon }: Clock, secrets: Map<string, string>) {
  return {
    AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: undefined,
    getValueWithKeyAsync: (key: string) => soon(secrets.get(key) ?? null),
    // The value comes before the key here, the other way round than in the map.
    setValueWithKeyAsync: (value: string, key: string) => soon(void secrets.set(key, value)),
    deleteValueWithKeyAsync: (key: string) => soon(void secrets.delete(key)),
  };
}

/** Files by their address, of which only the size is kept. */
export function createFileSystem({ soon }: Clock, { SharedObject }: SharedObjectClasses) {
  // An address in this table is a file that exists, even with size 0. Directories aren't entered.
  const sizes = new Map<string, number>();

  class Entry extends SharedObject {
    constructor(public uri: string) {
      super();
    }
    validatePath() {}
  }
  class FileSystemFile extends Entry {
    get exists() {
      return sizes.has(this.uri);
    }
    get size() {
      return sizes.get(this.uri) ?? 0;
    }
    write(content: string | Uint8Array) {
      sizes.set(this.uri, content.length);
    }
    move(to: Entry) {
      // The size is copied before the old entry goes, as the getter reads it from the same table.
      sizes.set(to.uri, this.size);
      sizes.delete(this.uri);
      return soon(undefined);
    }
    delete() {
      sizes.delete(this.uri);
    }
  }
  class FileSystemDirectory extends Entry {
    constructor(uri: string) {
      super(uri.endsWith("/") ? uri : `${uri}/`);
    }
    create() {}
    info() {
      const inside = [...sizes.keys()].filter((uri) => uri.startsWith(this.uri));
      return { exists: true, files: inside.map((uri) => uri.slice(this.uri.length)) };
    }
  }
  return {
    FileSystemFile,
    FileSystemDirectory,
    FileSystemUploadTask: class {},
    FileSystemDownloadTask: class {},
    FileSystemWatcher: class {},
    cacheDirectory: "file:///cache/",
    documentDirectory: "file:///files/",
    downloadFileAsync(_url: string, to: Entry) {
      // Nothing is fetched. The entry alone makes the file exist.
      sizes.set(to.uri, 1);
      return soon(to.uri);
    },
  };
}
