import type { VerifiedKind } from '#ui/people/VerifiedBadge.tsx';
import { service } from '../kernel/service.ts';
import type { Shell } from '../kernel/shell.ts';

/** The signed-in person as the frame shows them. */
export interface Person {
  readonly userId: string;
  readonly displayName: string;
  readonly avatarUrl?: string | null | undefined;
  readonly verified?: { kind: VerifiedKind; label: string } | undefined;
}

/** Provided by the people: shows the signed-in person what others see of them. A card opens at the point. */
export const openOwnProfile = service<(shell: Shell, person: Person, at: { x: number; y: number }) => void>(
  'openOwnProfile',
  () => {},
);
