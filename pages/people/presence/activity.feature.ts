import { bridge } from '#core/bridge/bridge.ts';
import type { Feature } from '#shell/kernel/feature.ts';

export const feature: Feature = {
  name: 'activity',
  start(shell) {
    if (!bridge()?.activity) return;
    const sharing = import('./shareActivity.ts').then(({ shareActivity }) => shareActivity(shell));
    const end = async () => (await sharing)();
    // Whoever closes the window has stopped playing, as far as others know.
    window.addEventListener('pagehide', end, { capture: true });
    return () => {
      window.removeEventListener('pagehide', end, { capture: true });
      return end();
    };
  },
};
