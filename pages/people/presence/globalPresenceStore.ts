import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { RealtimeChannelStatus } from '#core/realtime/keepChannel.ts';
import { createStore } from '#core/state/store.ts';
import type { PresencePreference } from '#shell/chrome/presenceControl.ts';
import { presencePreferenceStore } from './presencePreferenceStore.ts';

export type PresenceConnectionStatus = Exclude<RealtimeChannelStatus, 'idle'>;

export interface OwnPresence {
  readonly connection: PresenceConnectionStatus;
  /** What went wrong, in English. */
  readonly message?: string | undefined;
  readonly preference: PresencePreference;
  /** False also as long as nobody knows. */
  readonly isShared: boolean;
  readonly visibleToOthers: boolean;
  /** As others see the person. */
  readonly publicStatus: WorkspaceMember['status'];
}

type Facts = Omit<OwnPresence, 'visibleToOthers' | 'publicStatus'>;

function describe(facts: Facts): OwnPresence {
  const { preference, isShared } = facts;
  const publicStatus = isShared && preference !== 'invisible' ? preference : 'offline';
  return { ...facts, publicStatus, visibleToOthers: publicStatus !== 'offline' && facts.connection !== 'disconnected' };
}

/** How the signed-in person is present. */
export function createGlobalPresenceStore(preference: PresencePreference) {
  const store = createStore(describe({ connection: 'disconnected', preference, isShared: false }));
  const change = (changes: Partial<Facts>) => store.update(presence => describe({ ...presence, ...changes }));
  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    setConnection: (connection: PresenceConnectionStatus, message?: string): void => change({ connection, message }),
    setPreference: (preference: PresencePreference): void => change({ preference }),
    setSharingEnabled: (isShared: boolean): void => change({ isShared }),
  };
}

export type GlobalPresenceStore = ReturnType<typeof createGlobalPresenceStore>;

export const globalPresenceStore = createGlobalPresenceStore(presencePreferenceStore.get());
presencePreferenceStore.subscribe(globalPresenceStore.setPreference);
