import { presenceControl } from '#shell/chrome/presenceControl.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { presencePreferenceStore } from './presencePreferenceStore.ts';
import { presenceSessionService } from './presenceSessionService.ts';

export const feature: Feature = {
  name: 'presence',
  provides: [
    provide(presenceControl, {
      getSnapshot: presencePreferenceStore.get,
      subscribe: presencePreferenceStore.subscribe,
      async setPreference(preference) {
        const isTaken = await presenceSessionService.setPreference(preference);
        if (!isTaken) pushFailure('PRESENCE_NOT_CHANGED');
      },
    }),
  ],
  start() {
    const end = presenceSessionService.start();
    // Whoever closes the window is gone at once.
    window.addEventListener('pagehide', end, { capture: true });
    return () => {
      window.removeEventListener('pagehide', end, { capture: true });
      return end();
    };
  },
};
