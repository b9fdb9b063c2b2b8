/**
 * Files of one person that nobody has got yet, for the time after a restart. Like the texts in `PersonalStorage` they go
 * when their owner signs out.
 */
interface PersonalFiles {
  /** Answers whether the file is kept: there may be no room. */
  write(id: string, file: File): Promise<boolean>;
  /** Undefined when it isn't there. */
  read(id: string): Promise<Blob | undefined>;
  remove(id: string): Promise<void>;
  clear(): Promise<void>;
}

export function createPersonalFiles(userId: string, storage = globalThis.caches as CacheStorage | undefined) {
  const name = `corvela-files:of:${userId}`;
  // Nobody is ever asked for it. The page's own address won't do: that of an installed application is a file.
  const addressOf = (id: string) => `https://files.invalid/${id}`;
  const attempt = async <Answer>(work: (files: CacheStorage) => Promise<Answer>): Promise<Answer | undefined> => {
    try {
      return storage && (await work(storage));
    } catch {
      return undefined;
    }
  };
  return {
    write: async (id, file) =>
      (await attempt(async files => {
        await (await files.open(name)).put(addressOf(id), new Response(file));
        return true;
      })) ?? false,
    read: id => attempt(async files => (await (await files.open(name)).match(addressOf(id)))?.blob()),
    remove: async id => void (await attempt(async files => (await files.open(name)).delete(addressOf(id)))),
    clear: async () => void (await attempt(files => files.delete(name))),
  } satisfies PersonalFiles;
}
