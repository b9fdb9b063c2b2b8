import { layers } from '../frame/framePlaces.ts';
import type { Feature } from '../kernel/feature.ts';
import { add } from '../kernel/slot.ts';
import { view } from '../navigation/view.ts';
import { NotFoundScreen } from './NotFoundScreen.tsx';

export const feature: Feature = {
  name: 'surfaces',
  // Not loaded on demand: without a connection it has to be here already.
  shows: [view('notFound', { load: async () => NotFoundScreen })],
  adds: [
    add(layers, 60, {
      name: 'commandPalette',
      load: async () => (await import('./CommandPalette.tsx')).CommandPalette,
    }),
  ],
};
