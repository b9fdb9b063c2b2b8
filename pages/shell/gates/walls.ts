import { isUpdateRequired } from '#core/flags/clientVersionStatus.ts';
import { maintenanceStatusService } from '#core/flags/maintenanceStatusService.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import type { ReadableStore } from '#core/state/store.ts';
import { isWindowNeeded } from '../entrance/askBeforeClosing.ts';

/** Behind it nobody could mute their microphone or leave, and others would go on hearing them: it waits for that. */
const wall = (isClosed: ReadableStore<boolean>) =>
  deriveStore({ isClosed, isWindowNeeded }, parts => parts.isClosed && !parts.isWindowNeeded);

/** What the service's operators put before the window. */
export const walls = {
  update: wall(isUpdateRequired),
  maintenance: wall(
    deriveStore({ service: maintenanceStatusService }, ({ service }) => service.status === 'maintenance'),
  ),
};
