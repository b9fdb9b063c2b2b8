import type { Feature } from '#shell/kernel/feature.ts';
import { view } from '#shell/navigation/view.ts';
import { eventUpcoming } from './eventUpcoming.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    events: { readonly eventId?: string; readonly createEvent?: boolean };
  }
}

export const feature: Feature = {
  name: 'events',
  shows: [
    view('events', {
      route: ['/events', 'eventId', 'createEvent'],
      entry: { key: 'events', order: 90, icon: 'calendar', section: 'utility', badge: ({ use }) => use(eventUpcoming) },
    }),
  ],
};
