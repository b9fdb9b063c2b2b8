import { slot } from '#shell/kernel/slot.ts';
import type { SectionedKind } from '../channels/communitySection.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';

/** Answers how much hangs on each section, by the section's type. What can't be read is left out. */
export type CountLinkedItems = (community: WorkspaceCommunity) => Promise<ReadonlyMap<string, number>>;

interface LinkedItems {
  readonly kind: SectionedKind;
  readonly load: () => Promise<CountLinkedItems>;
}

/** What an owner should know before a section goes. */
export const linkedItems = slot<LinkedItems>('linkedItems');
