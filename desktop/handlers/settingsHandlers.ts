import { session } from 'electron';
import { getActivitySnapshot } from '../activity/activityPresence.ts';
import type { SettingsRequests } from '../contract/exchanges/settingsExchanges.ts';
import type { Handlers } from '../exchanges/handlers.ts';
import {
  readDeviceLocalSettings,
  resetDeviceLocalSettings,
  writeDeviceLocalSettings,
} from '../settings/deviceLocalSettingsStore.ts';
import { measureCacheUsage } from '../settings/measureCacheUsage.ts';
import { syncLoginItemArgumentsForVisibility } from '../start/loginItem.ts';
import { setMainLocale } from '../texts/mainLocale.ts';

export const createSettingsHandlers = (onLanguageChosen: () => void): Handlers<keyof SettingsRequests> => ({
  settingsGet: () => ({ settings: readDeviceLocalSettings() }),

  settingsSet(_caller, patch) {
    const settings = writeDeviceLocalSettings(patch);
    if (patch.startupVisibility) syncLoginItemArgumentsForVisibility(settings.startupVisibility);
    return { settings };
  },

  settingsReset() {
    const settings = resetDeviceLocalSettings();
    syncLoginItemArgumentsForVisibility(settings.startupVisibility);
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
    // The cache storage stays: it holds what people have not sent yet.
    if (scope === 'all') {
      await defaultSession.clearStorageData({ storages: ['filesystem', 'shadercache', 'serviceworkers'] });
    }
    return { usage: await measureCacheUsage() };
  },

  activityGetSnapshot: async () => ({ snapshot: await getActivitySnapshot(process.platform) }),
});
