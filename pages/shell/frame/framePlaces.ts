import type { Piece } from '../kernel/SlotPlace.tsx';
import { slot } from '../kernel/slot.ts';
import type { Person } from './person.ts';

/** Between the title bar and the content, for what concerns the whole window. */
interface Banner extends Piece<{ person: Person }> {
  /** Panels have nothing else above them. */
  readonly isAbovePanels?: true;
}
export const banners = slot<Banner>('banners');

/** Below the content, for what goes on whatever the person looks at. */
export const docks = slot<Piece>('docks');

/** Below the destinations. In the compact sidebar there is room for icons only. */
export const sidebarPieces = slot<Piece<{ compact: boolean }>>('sidebarPieces');

/** Below all of that, for what the person has going on: it stays in sight, however long the list above is. */
export const sidebarFoot = slot<Piece<{ compact: boolean }>>('sidebarFoot');

/** In the title bar, between the connection and the theme. */
export const titleBarTools = slot<Piece>('titleBarTools');

/** What lies above the frame, the lowest first. Each piece shows itself when its time comes. */
export const layers = slot<Piece>('layers');

/** The panes of an open community: its channels, the open channel, and what belongs to that, such as its members. */
export const communitySide = slot<Piece>('communitySide');
export const communityMain = slot<Piece>('communityMain');
export const communityAside = slot<Piece>('communityAside');
