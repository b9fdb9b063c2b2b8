import { isRecord } from '../values/isRecord.ts';
import { localPageStorage, type PageStorage } from './pageStorage.ts';

/**
 * What one person has written on this device and nobody has got yet. It lies there as plain text: a key would have to lie
 * beside it. Therefore it goes when its owner signs out.
 */
export interface PersonalStorage {
  /** Records by their ids; none when there is nothing. */
  read(name: string): Readonly<Record<string, unknown>>;
  write(name: string, records: Readonly<Record<string, unknown>>): void;
  isEmpty(): boolean;
  clear(): void;
}

export function createPersonalStorage(userId: string, storage: PageStorage = localPageStorage): PersonalStorage {
  const keyOf = (name: string) => `${name}:of:${userId}`;
  const listKeys = () => storage.keys().filter(key => key.endsWith(keyOf('')));
  return {
    read(name) {
      const stored = storage.readJson(keyOf(name));
      return isRecord(stored) ? stored : {};
    },
    write(name, records) {
      if (Object.keys(records).length) storage.writeJson(keyOf(name), records);
      else storage.remove(keyOf(name));
    },
    isEmpty: () => !listKeys().length,
    clear() {
      for (const key of listKeys()) storage.remove(key);
    },
  };
}
