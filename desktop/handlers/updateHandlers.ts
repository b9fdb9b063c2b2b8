import type { UpdateRequests } from '../contract/exchanges/updateExchanges.ts';
import { type Handlers, Refusal } from '../exchanges/handlers.ts';
import { timeIpc } from '../health/processHealth.ts';
import type { Updater } from '../updates/updater.ts';

export const createUpdateHandlers = (updater: Updater): Handlers<keyof UpdateRequests> => ({
  updateGetState: () => ({ state: updater.state }),
  updateSetPaused: (_caller, isPaused) => ({ state: updater.setPaused(isPaused) }),
  updateCheck: async () => ({ state: await timeIpc('desktop_update', updater.checkForUpdates) }),
  updateDownload: async () => ({ state: await updater.downloadUpdate() }),
  updateInstall({ window }) {
    if (!window) throw new Refusal('UNTRUSTED_IPC_SENDER');
    return { state: updater.quitAndInstall(window) };
  },
});
