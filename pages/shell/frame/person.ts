import type { VerifiedKind } from '#ui/people/VerifiedBadge.tsx';
import { service } from '../kernel/service.ts';
import type { Shell } from '../kernel/shell.ts';
import type { Place } from '../navigation/places.ts';

/** The signed-in person as the frame shows them. */
export interface Person {
  readonly userId: string;
  readonly displayName: string;
  readonly avatarUrl?: string | null | undefined;
  readonly verified?: { kind: VerifiedKind; label: string } | undefined;
}

/** Provided by the people: shows the signed-in person what others see of them. */
export const openOwnProfile = service<(shell: Shell) => void>('openOwnProfile', () => {});

/** Whether somebody looks at their own profile, and not at another one. */
export function isOwnProfile(place: Place, ownId: string): boolean {
  if (place.view !== 'profile') return false;
  const { member, userId = member?.userId, username } = place;
  return userId ? userId === ownId : username === undefined;
}
