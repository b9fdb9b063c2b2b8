import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { visibleEvents } from '#shell/navigation/badgeFacts.ts';
import { followLink } from '#shell/navigation/followLink.ts';
import { view } from '#shell/navigation/view.ts';
import { eventUnanswered } from '../events/eventUpcoming.ts';
import { ownEvents } from '../events/ownEvents.ts';
import { managementSections } from '../management/managementSection.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    events: {
      readonly eventId?: string;
      readonly createEvent?: boolean;
      /** For which community one is planned. */
      readonly communityId?: string;
    };
  }
}

export const feature: Feature = {
  name: 'events',
  start(shell) {
    const reminding = import('./remindOfEvents.ts').then(({ remindOfEvents }) => remindOfEvents(shell));
    return async () => (await reminding)();
  },
  keeps: [ownEvents],
  provides: [provide(visibleEvents, ownEvents)],
  adds: [
    add(managementSections, 30, {
      id: 'events',
      group: 'general',
      icon: 'calendar',
      title: locale => createTranslator('common', locale)('communityAdmin.events'),
      description: locale => createTranslator('community', locale)('eventAdmin.hint'),
      permission: 'manageCommunity',
      load: async () => (await import('./CommunityEventsAdminPanel.tsx')).CommunityEventsAdminPanel,
    }),
    followLink('event', ({ navigation }, { eventId }) => navigation.open({ view: 'events', eventId })),
  ],
  shows: [
    view('events', {
      load: async () => (await import('./EventsScreen.tsx')).EventsScreen,
      route: ['/events', 'eventId', 'createEvent', 'communityId'],
      entry: {
        key: 'events',
        order: 45,
        icon: 'calendar',
        section: 'primary',
        badge: ({ use }) => use(eventUnanswered),
      },
    }),
  ],
};
