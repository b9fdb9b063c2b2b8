import { devicePreferencePersistence } from './devicePreferencePersistence.ts';
import { localPageStorage } from './pageStorage.ts';

export interface StoredPermission {
  isGranted(): boolean;
  /** Answers whether the choice was stored. */
  set(granted: boolean): boolean;
}

/** Something that people allow on this device, off until they do. What can't be stored counts as refused. */
export function createStoredPermission(key: string): StoredPermission {
  let isLost = false;
  return {
    isGranted: () => !isLost && localPageStorage.read(key) === 'true',
    set(granted) {
      isLost = !localPageStorage.write(key, String(granted));
      if (isLost) devicePreferencePersistence.reportPreferenceWriteFailure(key);
      return !isLost;
    },
  };
}
