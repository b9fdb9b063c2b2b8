import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';

/** What goes on in a community right now, at the top of its page. */
export const communityHomeNews = slot<Piece<{ readonly communityId: string }>>('communityHomeNews');
