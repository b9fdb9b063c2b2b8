/*
 * Registers the project's page under its own address and adds a card for it to the news of
 * discovery. Both components are imported on demand.
 */
import { discoveryNews } from '#communities/discovery/discoveryNews.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { view } from '#shell/navigation/view.ts';

/**
 * Merges the place into the shell's own interface, so that `navigation.open('supportHub')` passes
 * the type check.
 */
declare module '#shell/navigation/places.ts' {
  interface Places {
    supportHub: object;
  }
}

export const feature: Feature = {
  name: 'supportHub',
  shows: [
    view('supportHub', {
      load: async () => (await import('./ZerrikSupportHub.tsx')).ZerrikSupportHub,
      route: ['/projects/zerrik'],
      within: 'discover',
    }),
  ],
  adds: [
    add(discoveryNews, 20, {
      name: 'supportHub',
      load: async () => (await import('./SupportHubCard.tsx')).SupportHubCard,
    }),
  ],
};
