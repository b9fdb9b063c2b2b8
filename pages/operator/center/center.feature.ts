import { deriveStore } from '#core/state/deriveStore.ts';
import { sidebarPieces } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { add } from '#shell/kernel/slot.ts';
import { panelAccess } from '#shell/navigation/navigationServices.ts';
import type { Place } from '#shell/navigation/places.ts';
import { view } from '#shell/navigation/view.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    rootPanel: {
      /** As `centerRouteKey` writes it. Without one it begins with what waits. */
      readonly desk?: string;
      /** Where the way out leads. */
      readonly returnTo?: Place;
    };
  }
}

const isOperator = kept('isOperator', ({ use }) =>
  deriveStore({ access: use(panelAccess) }, ({ access }) => access.rootPanel),
);

export const feature: Feature = {
  name: 'operationsCenter',
  shows: [
    view('rootPanel', {
      load: async () => (await import('./RootOperationsCenterWorkspace.tsx')).RootOperationsCenterWorkspace,
      route: ['/root', 'desk'],
      isPanel: true,
    }),
  ],
  adds: [
    add(sidebarPieces, 6, {
      name: 'operationsCenter',
      load: async () => (await import('./CenterButton.tsx')).CenterButton,
      when: isOperator,
    }),
  ],
};
