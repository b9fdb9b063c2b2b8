import type { Entry } from '../backend/core/data/logEntry.ts';
import type { Contents } from '../backend/core/files/fileStore.ts';

const done = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

export interface KeptSitting {
  /** When it began. All times of the world count from there. */
  readonly began: number;
  readonly commits: readonly Entry[][];
  readonly files: ReadonlyMap<string, Uint8Array>;
  write(commit: Entry[]): void;
  /** Whether nobody has signed in yet. From then on somebody has. */
  takeSeat(): Promise<boolean>;
  forget(): Promise<void>;
  /** The same files, and from now on each change to them is kept as well. */
  follow(contents: Map<string, Uint8Array>): Contents;
}

/**
 * What people do in the demo outlives a reload, also where that ends the worker that holds its world. It begins afresh
 * when somebody opens the demo anew.
 */
export async function openSitting(goesOn: boolean): Promise<KeptSitting> {
  const opening = indexedDB.open('zuvan-demo');
  opening.onupgradeneeded = () => {
    opening.result.createObjectStore('commits', { autoIncrement: true });
    opening.result.createObjectStore('files');
    opening.result.createObjectStore('sitting');
  };
  const database = await done(opening);
  const names = ['commits', 'files', 'sitting'] as const;
  const store = (name: (typeof names)[number]) => database.transaction(name, 'readwrite').objectStore(name);
  const earlier: number | undefined = goesOn ? await done(store('sitting').get('began')) : undefined;
  const began = earlier ?? Date.now();
  if (!earlier) {
    for (const name of names) store(name).clear();
    store('sitting').put(began, 'began');
  }
  const [commits, ids, files] = await Promise.all([
    done<Entry[][]>(store('commits').getAll()),
    done(store('files').getAllKeys()),
    done<Uint8Array[]>(store('files').getAll()),
  ]);
  return {
    began,
    commits,
    files: new Map(files.map((content, at) => [String(ids[at]), content])),
    write: commit => void store('commits').add(commit),
    async takeSeat() {
      const isTaken = await done(store('sitting').get('seat'));
      store('sitting').put(true, 'seat');
      return !isTaken;
    },
    forget: () => done(store('sitting').clear()),
    follow: contents => ({
      get: id => contents.get(id),
      set(id, content) {
        contents.set(id, content);
        store('files').put(content, id);
      },
      delete(id) {
        contents.delete(id);
        store('files').delete(id);
      },
    }),
  };
}
