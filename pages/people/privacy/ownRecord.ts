import { createStore, type ReadableStore } from '#core/state/store.ts';
import { devicePreferencePersistence } from '#core/storage/devicePreferencePersistence.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';

export interface OwnRecord<Value> extends ReadableStore<Value> {
  /** Answers whether the device remembers it. If not, it holds as long as the sign-in. */
  set(value: Value): boolean;
}

interface RecordPlan<Value> {
  key: string;
  userId: string;
  read(stored: unknown): Value;
}

/** What somebody has chosen, as this device remembers it for them and nobody else. */
export function createOwnRecord<Value>({ key, userId, read }: RecordPlan<Value>): OwnRecord<Value> {
  const ownKey = `${key}:account:${encodeURIComponent(userId)}`;
  const record = createStore(read(localPageStorage.readJson(ownKey)));
  return {
    getSnapshot: record.getSnapshot,
    subscribe: record.subscribe,
    set(value) {
      record.set(value);
      const isStored = localPageStorage.writeJson(ownKey, value);
      if (!isStored) devicePreferencePersistence.reportPreferenceWriteFailure(key);
      return isStored;
    },
  };
}
