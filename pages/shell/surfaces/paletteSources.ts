import type { ReactNode } from 'react';
import type { Piece } from '../kernel/SlotPlace.tsx';
import type { Shell } from '../kernel/shell.ts';
import { slot } from '../kernel/slot.ts';

export interface PalettePerson {
  readonly userId: string;
  readonly username: string;
  readonly displayName: string;
}

/** Something that the palette can open or do. */
export interface PaletteResult {
  /** Its own in the whole list. */
  readonly id: string;
  /** The English name of a heading of the palette, such as "People"; any other stands there as it is. */
  readonly group: string;
  readonly label: string;
  /** At the end of the row: where it is, or its keys. */
  readonly detail?: string | undefined;
  /** An icon or a picture. */
  readonly start?: ReactNode;
  readonly person?: PalettePerson;
  run(): void;
}

/**
 * For searches that ask the backend. Communities, channels, members and loaded messages are found without it. Raises
 * when it fails.
 */
export type PaletteSource = (query: string, signal: AbortSignal, shell: Shell) => Promise<readonly PaletteResult[]>;

export const paletteSources = slot<PaletteSource>('paletteSources');

/** What can be done with the chosen person, below the results. */
export const palettePersonActions = slot<Piece<{ person: PalettePerson }>>('palettePersonActions');
