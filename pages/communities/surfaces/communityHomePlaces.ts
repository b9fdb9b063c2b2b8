import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';

/** What was live in a community: a tab of its page, as soon as somebody adds to it. */
export const communityClips = slot<Piece<{ readonly communityId: string }>>('communityClips');

/** What goes on there right now, at the top of its page. */
export const communityHomeNews = slot<Piece<{ readonly communityId: string }>>('communityHomeNews');
