import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { visibleEvents } from '#shell/navigation/badgeFacts.ts';
import { view } from '#shell/navigation/view.ts';
import { eventUpcoming } from './eventUpcoming.ts';
import { ownEvents } from './ownEvents.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    events: { readonly eventId?: string; readonly createEvent?: boolean };
  }
}

export const feature: Feature = {
  name: 'events',
  keeps: [ownEvents],
  provides: [provide(visibleEvents, ownEvents)],
  shows: [
    view('events', {
      route: ['/events', 'eventId', 'createEvent'],
      entry: { key: 'events', order: 90, icon: 'calendar', section: 'utility', badge: ({ use }) => use(eventUpcoming) },
    }),
  ],
};
