import type { ComponentType } from 'react';
import type { CommunityEvent } from '#communities/events/communityEvent.ts';
import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

/** What a station of the person's will broadcast. Home tells of it as of an event. */
export interface PlannedBroadcast
  extends Pick<
    CommunityEvent,
    | 'id'
    | 'communityId'
    | 'title'
    | 'startsAt'
    | 'endsAt'
    | 'isAllDay'
    | 'scheduleTimezone'
    | 'status'
    | 'coverImage'
    | 'storedCover'
    | 'currentUserRsvp'
  > {
  /** Lets people be reminded of it. */
  readonly Reminder: ComponentType<{ id: string }>;
}

/** Told by the radio while somebody looks at home. */
export const plannedBroadcasts = kept('plannedBroadcasts', () => createStore<readonly PlannedBroadcast[]>([]));
