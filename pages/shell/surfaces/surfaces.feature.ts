import { layers } from '../frame/framePlaces.ts';
import type { Feature } from '../kernel/feature.ts';
import { ready } from '../kernel/Lazy.tsx';
import { add } from '../kernel/slot.ts';
import { view } from '../navigation/view.ts';
import { CommandPalette } from './CommandPalette.tsx';
import { NotFoundRouteSurface } from './NotFoundRouteSurface.tsx';

export const feature: Feature = {
  name: 'surfaces',
  // Not loaded on demand: without a connection it has to be here already.
  shows: [view('notFound', { load: async () => NotFoundRouteSurface })],
  adds: [
    // What people type right after its key or its button has to arrive there.
    add(layers, 60, { name: 'commandPalette', load: ready(CommandPalette) }),
  ],
};
