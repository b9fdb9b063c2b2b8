import type { Shell } from '#shell/kernel/shell.ts';
import { slot } from '#shell/kernel/slot.ts';

export interface BusinessEvent {
  readonly title: string;
  readonly time: string | null | undefined;
}

/** What else has happened lately in a business. Nothing where nobody can say. */
export const recentEvents = slot<{
  readonly list: (organizationId: string, shell: Shell) => Promise<readonly BusinessEvent[]>;
}>('businessRecentEvents');
