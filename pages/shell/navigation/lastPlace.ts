import { createStore } from '#core/state/store.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { kept } from '../kernel/kept.ts';
import type { Shell } from '../kernel/shell.ts';
import type { PlaceLink } from '../links/deepLink.ts';
import { deepLinkService } from '../links/deepLinkService.ts';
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
  const stored = read(userId);
  return stored?.location === location && typeof stored.address === 'string'
    ? readAddress(stored.address, features)
    : null;
}

/** Whether people are on their way somewhere from the start: what everybody begins with would only flash up. */
export const isReturning = kept('isReturning', ({ userId }) => {
  const stored = read(userId);
  const isLed = deepLinkService.waitingPlaces.getSnapshot().size > 0;
  return createStore(isLed || (stored !== undefined && stored.location !== 'feed'));
});

/** Whether the start still leads people somewhere. They didn't ask for it, so what they have opened meanwhile stays. */
export const isBeginning = kept('isBeginning', () => createStore(false));

/** The host knows only where the last person at this computer was, not who that was. */
export function hasSomebodyElseLeft({ userId }: Pick<Shell, 'userId'>): boolean {
  const stored = localPageStorage.readJson(storageKey);
  return isRecord(stored) && stored.owner !== userId;
}

function read(userId: string) {
  const stored = localPageStorage.readJson(storageKey);
  return isRecord(stored) && stored.owner === userId ? stored : undefined;
}
