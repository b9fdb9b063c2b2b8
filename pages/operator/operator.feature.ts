import type { Feature } from '#shell/kernel/feature.ts';
import { view } from '#shell/navigation/view.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    demoRootPanel: object;
  }
}

export const feature: Feature = {
  name: 'operator',
  shows: [view('demoRootPanel', { route: ['/root/demo'], isPanel: true })],
};
