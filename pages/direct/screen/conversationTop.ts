import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';

/** Between the head of a conversation and what was written in it. */
export const conversationTop = slot<Piece>('conversationTop');
