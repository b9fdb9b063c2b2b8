/*
 * Registers one view with the shell, publisherApplication at /creator/program within live, whose
 * component is imported only once load is called.
 */
import type { Feature } from '#shell/kernel/feature.ts';
import { view } from '#shell/navigation/view.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    publisherApplication: object;
  }
}

export const feature: Feature = {
  name: 'programme',
  shows: [
    view('publisherApplication', {
      load: async () => (await import('./PublisherApplicationWorkspace.tsx')).PublisherApplicationWorkspace,
      route: ['/creator/program'],
      within: 'live',
    }),
  ],
};
