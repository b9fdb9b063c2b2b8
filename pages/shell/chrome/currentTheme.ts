import { settingsService } from '#core/settings/settingsService.ts';
import { type ResolvedTheme, themeService } from '#core/settings/themeService.ts';
import type { ReadableStore } from '#core/state/store.ts';

const getSnapshot = () => themeService.resolveTheme(settingsService.getSettings().appearanceSettings.themeMode);

/** What people see, whether they chose it or the system did. */
export const currentTheme: ReadableStore<ResolvedTheme> = {
  getSnapshot,
  subscribe(listener) {
    const tell = () => listener(getSnapshot());
    const stops = [settingsService.subscribe(tell), themeService.subscribeToSystemTheme(tell)];
    return () => {
      for (const stop of stops) stop();
    };
  },
};
