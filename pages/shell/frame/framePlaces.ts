import type { DialogProps } from '../kernel/dialogs.ts';
import type { Load } from '../kernel/feature.ts';
import type { Piece } from '../kernel/SlotPlace.tsx';
import { service } from '../kernel/service.ts';
import { slot } from '../kernel/slot.ts';

/** Lines between the title bar and the content, for what concerns the whole window. */
export const banners = slot<Piece>('banners');

/** What lies above the frame, the lowest first. Each piece shows itself when its time comes. */
export const layers = slot<Piece>('layers');

/** The panes of an open community: its channels, the open channel, and what belongs to that, such as its members. */
export const communitySide = slot<Piece>('communitySide');
export const communityMain = slot<Piece>('communityMain');
export const communityAside = slot<Piece>('communityAside');

/** Provided by the communities. Without it nobody is offered to found one. */
export const createCommunityDialog = service<Load<DialogProps> | null>('createCommunityDialog', null);
