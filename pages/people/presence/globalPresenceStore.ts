import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { RealtimeChannelStatus } from '#core/realtime/keepChannel.ts';
import { reuseKnown } from '#core/state/changeRecords.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { PresencePreference } from '#shell/chrome/presenceControl.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { ProfilePrivacySettings } from '../privacy/profilePrivacy.ts';
import { profilePrivacyService } from '../privacy/profilePrivacyService.ts';
import { presenceStatusStore } from './presenceStatusStore.ts';

export type PresenceConnectionStatus = Exclude<RealtimeChannelStatus, 'idle'>;

export interface OwnPresence {
  readonly connection: PresenceConnectionStatus;
  /** What went wrong, in English. */
  readonly message?: string | undefined;
  /** As the person reads it. */
  readonly preference: PresencePreference;
  /** Unknown until the account's privacy settings are read. */
  readonly isShared?: boolean;
  readonly visibleToOthers: boolean;
  /** As others see the person. */
  readonly publicStatus: WorkspaceMember['status'];
}

type Facts = Pick<OwnPresence, 'connection' | 'message' | 'isShared'>;

function describe(facts: Facts, chosen: PresencePreference, wasShared: boolean): OwnPresence {
  // "Do not disturb" also holds for whoever is hidden; of all else, nobody sees anything.
  const preference = !(facts.isShared ?? wasShared) && chosen !== 'dnd' ? 'invisible' : chosen;
  const publicStatus = facts.isShared && preference !== 'invisible' ? preference : 'offline';
  const visibleToOthers = publicStatus !== 'offline' && facts.connection !== 'disconnected';
  return { ...facts, preference, publicStatus, visibleToOthers };
}

/** How the signed-in person is present. `privacy` is what this device remembers of it until the account has said so. */
export function createGlobalPresenceStore(
  preference: ReadableStore<PresencePreference>,
  privacy: ReadableStore<Pick<ProfilePrivacySettings, 'showOnlineStatus'>>,
) {
  const facts = createStore<Facts>({ connection: 'disconnected' });
  return {
    ...deriveStore({ facts, preference, privacy }, parts =>
      describe(parts.facts, parts.preference, parts.privacy.showOnlineStatus),
    ),
    setConnection: (connection: PresenceConnectionStatus, message?: string): void =>
      facts.update(known => reuseKnown(known, { ...known, connection, message })),
    setSharingEnabled: (isShared: boolean): void => facts.update(known => reuseKnown(known, { ...known, isShared })),
  };
}

export type GlobalPresenceStore = ReturnType<typeof createGlobalPresenceStore>;

export const globalPresenceStore = kept('globalPresenceStore', ({ use }) =>
  createGlobalPresenceStore(use(presenceStatusStore), use(profilePrivacyService)),
);
