import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { DialogProps } from '../kernel/dialogs.ts';
import type { Load } from '../kernel/feature.ts';
import { service } from '../kernel/service.ts';
import type { PlaceLink } from '../links/deepLink.ts';

/* What the shell asks of others to lead people to their places. Each service has one provider. */

/** Provided by the chat: leads people into the field of the channel that is open. */
export const beginWriting = service('beginWriting', () => {});

/** Provided by the meetings: joins a room, or opens its chat, in the community that is being shown. */
export const meetingEntrance = service<{ enter(link: Extract<PlaceLink, { roomId: string }>): void }>(
  'meetingEntrance',
  { enter() {} },
);

/** Where the application may begin. */
export type SafeLocation = 'feed' | 'messages' | 'communities';

/** Provided by the settings of this device. */
export const startBehavior = service<{
  read(): Promise<{ startupDestination: SafeLocation | 'last'; lastSafeLocation: SafeLocation | null }>;
  rememberSafeLocation(location: SafeLocation): void;
}>('startBehavior', {
  read: async () => ({ startupDestination: 'last', lastSafeLocation: null }),
  rememberSafeLocation() {},
});

export type FirstAction = SafeLocation | 'create-community' | 'add-friend';

/** Provided by the first-launch setup: what the person chose to do first. It is told once. */
export const firstAction = service<{ take(): FirstAction | null }>('firstAction', { take: () => null });

/** Provided by the checks of who may run the service. Most people may open neither. */
export const panelAccess = service<ReadableStore<{ readonly rootPanel: boolean; readonly adminPanel: boolean }>>(
  'panelAccess',
  createStore({ rootPanel: false, adminPanel: false }),
);

/** Provided by the communities. Without it nobody is offered to found one. */
export const createCommunityDialog = service<Load<DialogProps> | null>('createCommunityDialog', null);
