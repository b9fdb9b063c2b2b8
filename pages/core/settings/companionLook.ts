import { bridge } from '../bridge/bridge.ts';
import { loggingService } from '../logging/loggingService.ts';
import { createStore, type ReadableStore } from '../state/store.ts';
import type { OwnLook } from './followAppearance.ts';

/** How people want their small windows. The host knows; until it has answered they look like the main one. */
export function createCompanionLook(): ReadableStore<OwnLook> {
  const look = createStore<OwnLook>({});
  const companion = bridge()?.companion;

  async function read(): Promise<void> {
    try {
      const preferences = await companion?.getPreferences();
      if (!preferences) return;
      const { theme, compactDensity } = preferences;
      // What lies over a game is drawn on that, whatever the theme.
      const themeMode = new URLSearchParams(location.search).get('type') === 'gaming' ? 'dark' : theme;
      // "System" is the look of the application, which may itself be that of the computer.
      look.set({ ...(themeMode !== 'system' && { themeMode }), ...(compactDensity && { density: 'compact' }) });
    } catch (error) {
      loggingService.logWarn('The look of small windows is unknown.', { error }, 'appearance');
    }
  }
  void read();
  companion?.onSync(({ topic }) => topic === 'preferences' && void read());
  return look;
}
