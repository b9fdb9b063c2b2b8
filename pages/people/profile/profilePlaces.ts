import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';
import type { ProfileCards } from './profileCards.ts';

export interface ProfilePieceProps {
  /** Whose profile it is. */
  readonly userId: string;
  readonly isOwn: boolean;
  /** Which parts this viewer may see. Owners learn whom they show each to. */
  readonly cards: ProfileCards['cards'];
  /** What the place asked for, such as "clips". */
  readonly tab?: string | undefined;
  /** To be told whether all that the piece shows has been read. What stands below waits a moment for it. */
  readonly onKnown?: ((isKnown: boolean) => void) | undefined;
}

/** What a profile shows first, under the person's name: their channel. */
export const profileSections = slot<Piece<ProfilePieceProps>>('profileSections');

/** Beside the page, under the badges. */
export const profileAsides = slot<Piece<ProfilePieceProps>>('profileAsides');

/** On one's own page only: what people look after themselves, such as their address and being verified. */
export const ownProfileSections = slot<Piece<{ readonly userId: string }>>('ownProfileSections');
