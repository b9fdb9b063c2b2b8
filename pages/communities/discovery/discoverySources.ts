import type { ReactNode } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { slot } from '#shell/kernel/slot.ts';

/** Something that a search finds besides communities. */
export interface FoundThing {
  readonly id: string;
  readonly title: string;
  readonly detail: string;
  /** Where the words of a search may stand besides the title, if not in the detail. */
  readonly about?: string | undefined;
  /** A face, a picture or a date. */
  readonly start: ReactNode;
  /** What can be done with it besides opening it. */
  readonly actions?: ReactNode;
  open(): void;
}

/** The kinds of results, in their order. */
export const foundGroups = ['live', 'communities', 'people', 'clips', 'events'] as const;
export type FoundGroup = (typeof foundGroups)[number];

export interface DiscoverySource {
  readonly group: Exclude<FoundGroup, 'communities' | 'people'>;
  /** All that people may find, without those whom they have blocked. The page looks for the words in it. */
  read(shell: Shell, signal: AbortSignal): Promise<ServiceResult<readonly FoundThing[]>>;
}

/** Each area brings what it has. */
export const discoverySources = slot<DiscoverySource>('discoverySources');
