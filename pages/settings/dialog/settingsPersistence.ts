import { settingsService } from '#core/settings/settingsService.ts';

/** Whether the last changes have reached this device's storage, its host and the account. */
export const settingsPersistence = {
  getSnapshot: settingsService.getPersistenceStatus,
  subscribe: settingsService.subscribePersistence,
};
