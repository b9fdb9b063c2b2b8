import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { Shell } from '../kernel/shell.ts';
import type { PlaceLink } from '../links/deepLink.ts';
import { readAddress, writeAddress } from './address.ts';
import type { SafeLocation } from './navigationServices.ts';
import type { Place } from './places.ts';

const storageKey = 'zuvan:last-place:v1';

/** Which conversation is open, for the next start of the same person. */
export function rememberPlace(shell: Shell, location: SafeLocation): void {
  // They have read the message that they were led to.
  const address = writeAddress(shell.navigation.getSnapshot(), shell)?.replace(/\/message\/[^/]+$/, '');
  if (address) localPageStorage.writeJson(storageKey, { owner: shell.userId, location, address });
}

export function recallPlace({ userId, features }: Shell, location: SafeLocation): Place | PlaceLink | null {
  const stored = localPageStorage.readJson(storageKey);
  if (!isRecord(stored) || stored.owner !== userId || stored.location !== location) return null;
  return typeof stored.address === 'string' ? readAddress(stored.address, features) : null;
}
