import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';
import type { ProfileActivityCardSet } from './profileCards.ts';

/** The parts of a profile, in their order. */
export const profileTabs = ['home', 'live', 'clips', 'schedule', 'about'] as const;
export type ProfileTab = (typeof profileTabs)[number];

export interface ProfilePieceProps {
  /** Whose profile it is. */
  readonly userId: string;
  readonly isOwn: boolean;
  /** Which parts this viewer may see. Owners learn whom they show each to. */
  readonly cards: ProfileActivityCardSet['cards'];
  /** Whether this viewer may see what the person hosts and publishes to hear. */
  readonly showsAudio?: boolean;
  /** To be told whether all that the piece shows has been read. What stands below waits a moment for it. */
  readonly onKnown?: ((isKnown: boolean) => void) | undefined;
}

export interface ProfilePartProps extends ProfilePieceProps {
  /** Leads to another part of the page. */
  onTab(tab: ProfileTab): void;
}

/** What a profile shows first, under the person's name: their channel. */
export const profileSections = slot<Piece<ProfilePieceProps>>('profileSections');

/** What fills the part of this name. A part that nobody fills isn't offered. */
export const profileParts = slot<Piece<ProfilePartProps> & { readonly tab: ProfileTab }>('profileParts');

/** What one does with somebody's channel, at the end of the line that names the parts. */
export const channelActions = slot<Piece<ProfilePieceProps>>('channelActions');

/** Beside the page, under the badges. */
export const profileAsides = slot<Piece<ProfilePieceProps>>('profileAsides');

/** On one's own page only: what people look after themselves, such as their address and being verified. */
export const ownProfileSections = slot<Piece<{ readonly userId: string }>>('ownProfileSections');
