import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import type { ReadableStore } from '#core/state/store.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { createOwnRecord } from './ownRecord.ts';
import {
  defaultSafetySettings,
  type FriendRequestPrivacy,
  isRequestAudience,
  normalizeSafetyCenterSettings,
  readSafetySettings,
  restrictiveSafetySettings,
  type SafetyCenterSettings,
} from './safetyCenterSettings.ts';

/** Who may approach the signed-in person, kept on this device. Only the friend requests are the server's too. */
export interface UserSafetyCenterService extends ReadableStore<SafetyCenterSettings> {
  updateSettings(changes: Partial<SafetyCenterSettings>): SafetyCenterSettings;
  updateFriendRequestPrivacy(audience: FriendRequestPrivacy): Promise<ServiceResult<SafetyCenterSettings>>;
  /** Fails when the server doesn't answer: the local value is only a guess then. */
  refreshRemotePrivacy(): Promise<ServiceResult<SafetyCenterSettings>>;
  /** What the server also knows, and whether others see the person online, stays with a live account. */
  resetSettings(): SafetyCenterSettings;
  getPrivacySummary(blockedCount: number): string;
}

const readFailed = failure('PRIVACY_READ_FAILED', 'Nobody could say who may send friend requests.');
const changeFailed = failure('PRIVACY_CHANGE_FAILED', 'Who may send friend requests could not be changed.');

const readAudience = (row: { friend_request_privacy: unknown } | null) =>
  isRequestAudience(row?.friend_request_privacy) ? row.friend_request_privacy : undefined;

function createUserSafetyCenterService(
  { userId }: Pick<Shell, 'userId'>,
  { getClient }: Pick<ServiceBackend, 'getClient'>,
): UserSafetyCenterService {
  const inTurn = createTaskQueues();
  const record = createOwnRecord({
    key: 'zuvan.userSafetyCenter.v1',
    userId,
    read: stored => readSafetySettings(stored) ?? restrictiveSafetySettings,
  });

  function change(changes: Partial<SafetyCenterSettings>): SafetyCenterSettings {
    record.set(normalizeSafetyCenterSettings({ ...record.getSnapshot(), ...changes }));
    return record.getSnapshot();
  }

  async function changeRequestPrivacy(audience: FriendRequestPrivacy): Promise<ServiceResult<SafetyCenterSettings>> {
    const keep = () => change({ whoCanSendFriendRequests: audience });
    return ask(
      getClient,
      client =>
        client
          .from('profiles')
          .update({ friend_request_privacy: audience })
          .eq('id', userId)
          .select('friend_request_privacy')
          .maybeSingle(),
      changeFailed,
      row => (readAudience(row) === audience ? keep() : undefined),
    );
  }

  return {
    getSnapshot: record.getSnapshot,
    subscribe: record.subscribe,
    updateSettings: change,
    updateFriendRequestPrivacy: audience => inTurn('friend requests', () => changeRequestPrivacy(audience)),

    refreshRemotePrivacy: () =>
      inTurn('friend requests', async () => {
        const answer = await ask(
          getClient,
          client => client.from('profiles').select('friend_request_privacy').eq('id', userId).maybeSingle(),
          readFailed,
          readAudience,
        );
        return answer.ok ? { ok: true, data: change({ whoCanSendFriendRequests: answer.data }) } : answer;
      }),

    resetSettings() {
      const { enableReadReceipts, safetyTipsVisible } = defaultSafetySettings;
      return change({ enableReadReceipts, safetyTipsVisible });
    },

    getPrivacySummary(blockedCount) {
      const { whoCanDmMe, enableReadReceipts } = record.getSnapshot();
      const audience = whoCanDmMe === 'nobody' ? 'DMs disabled' : whoCanDmMe.replaceAll('_', ' ');
      return `${blockedCount} blocked users, ${audience}, read receipts ${enableReadReceipts ? 'on' : 'off'}.`;
    },
  };
}

export const userSafetyCenterService = kept('userSafetyCenterService', shell =>
  createUserSafetyCenterService(shell, serviceBackend),
);
