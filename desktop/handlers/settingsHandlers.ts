import { session } from 'electron';
import type { DeviceLocalSettings, SettingsRequests } from '../contract/exchanges/settingsExchanges.ts';
import type { Handlers } from '../exchanges/handlers.ts';
import {
  readDeviceLocalSettings,
  resetDeviceLocalSettings,
  writeDeviceLocalSettings,
} from '../settings/deviceLocalSettingsStore.ts';
import { measureCacheUsage } from '../settings/measureCacheUsage.ts';
import { setMainLocale } from '../texts/mainLocale.ts';

interface Needs {
  onVisibilityChosen(visibility: DeviceLocalSettings['startupVisibility']): void;
  onLanguageChosen(): void;
}

export const createSettingsHandlers = ({
  onVisibilityChosen,
  onLanguageChosen,
}: Needs): Handlers<Exclude<keyof SettingsRequests, 'activityGetSnapshot'>> => ({
  settingsGet: () => ({ settings: readDeviceLocalSettings() }),

  settingsSet(_caller, patch) {
    const settings = writeDeviceLocalSettings(patch);
    if (patch.startupVisibility) onVisibilityChosen(settings.startupVisibility);
    return { settings };
  },

  settingsReset() {
    const settings = resetDeviceLocalSettings();
    onVisibilityChosen(settings.startupVisibility);
    return { settings };
  },

  settingsSetLocale(_caller, language) {
    const locale = setMainLocale(language);
    onLanguageChosen();
    return { locale };
  },

  cacheGetUsage: async () => ({ usage: await measureCacheUsage() }),

  async cacheClear(_caller, scope) {
    const { defaultSession } = session;
    await defaultSession.clearCache();
    if (scope === 'all')
      await defaultSession.clearStorageData({
        storages: ['filesystem', 'shadercache', 'serviceworkers', 'cachestorage'],
      });
    return { usage: await measureCacheUsage() };
  },
});
