/*
 * Adds the admin panel to the shell: a view under /admin and a sidebar button, both fetched by
 * dynamic import when they are needed. The button depends on a store derived from the panel
 * access, while the merged Places entry gives the view its typed, optional way back.
 */
import { deriveStore } from '#core/state/deriveStore.ts';
import { sidebarPieces } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { add } from '#shell/kernel/slot.ts';
import { panelAccess } from '#shell/navigation/navigationServices.ts';
import { view } from '#shell/navigation/view.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    adminPanel: {
      /** Where the way out leads. */
      readonly returnTo?: Place;
    };
  }
}

const isAdmin = kept('isAdmin', ({ use }) =>
  deriveStore({ access: use(panelAccess) }, ({ access }) => access.adminPanel),
);

export const feature: Feature = {
  name: 'adminPanel',
  shows: [view('adminPanel', { load: async () => (await import('./AdminPanel.tsx')).AdminPanel, route: ['/admin'] })],
  adds: [
    add(sidebarPieces, 7, {
      name: 'adminPanel',
      load: async () => (await import('./AdminButton.tsx')).AdminButton,
      when: isAdmin,
    }),
  ],
};
