export const settled = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

function openDatabase(name: string, stores: readonly string[]): Promise<IDBDatabase> {
  const request = indexedDB.open(name, 1);
  request.onupgradeneeded = () => {
    for (const store of stores) request.result.createObjectStore(store);
  };
  return settled(request);
}

/** Gives one of the database's stores, in a transaction of its own. */
export function browserDatabase(name: string, stores: readonly string[]) {
  let database: Promise<IDBDatabase> | undefined;
  return async (store: string, mode: IDBTransactionMode): Promise<IDBObjectStore> => {
    database ??= openDatabase(name, stores);
    // A failed opening is tried again by the next call.
    database.catch(() => {
      database = undefined;
    });
    return (await database).transaction(store, mode).objectStore(store);
  };
}
