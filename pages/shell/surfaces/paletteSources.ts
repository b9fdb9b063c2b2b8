import type { ReactNode } from 'react';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Load } from '../kernel/feature.ts';
import type { Piece } from '../kernel/SlotPlace.tsx';
import { service } from '../kernel/service.ts';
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
  /** A badge behind the label. */
  readonly verification?: ReactNode;
  readonly person?: PalettePerson;
  run(): void;
}

/** For searches that ask the backend. Communities, channels, members and loaded messages are found without it. */
export type PaletteSource = (
  query: string,
  signal: AbortSignal,
  shell: Shell,
) => Promise<ServiceResult<readonly PaletteResult[]>>;

export const paletteSources = slot<PaletteSource>('paletteSources');

/** Something that fits the words, and how well. Only what is shown needs more than that. */
export interface Candidate {
  readonly group: PaletteResult['group'];
  readonly fit: number;
  show(): Omit<PaletteResult, 'group'>;
}

/** What is in the person's communities, as far as it is loaded and theirs to see. Changes when there may be more. */
export interface KnownThings extends ReadableStore<unknown> {
  search(words: readonly string[]): readonly Candidate[];
  /** What people probably want before they have written anything. */
  suggest(): readonly PaletteResult[];
  /** How many places there are to search. */
  count(): number;
}

/** Provided by the communities. */
export const knownThings = service<KnownThings>('knownThings', {
  ...createStore(null),
  search: () => [],
  suggest: () => [],
  count: () => 0,
});

/** Provided by the chat: a text with its emojis as pictures. */
export const writtenText = service<Load<{ text: string }> | null>('writtenText', null);

/** What can be done with the chosen person, below the results. */
export const palettePersonActions = slot<Piece<{ person: PalettePerson }>>('palettePersonActions');
