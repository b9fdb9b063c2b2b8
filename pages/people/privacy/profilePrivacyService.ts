import { ask } from '#core/backend/ask.ts';
import { firstRow } from '#core/backend/firstRow.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import type { ReadableStore } from '#core/state/store.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { createOwnRecord } from './ownRecord.ts';
import {
  defaultPrivacySettings,
  mergePrivacySettings,
  type ProfilePrivacyProjection,
  type ProfilePrivacySettings,
  parseOwnPrivacyRow,
  parseProjectionRow,
  restrictedPrivacyProjection,
  toPrivacyArguments,
} from './profilePrivacy.ts';

interface ProfileViewing {
  targetUserId: string;
  viewerUserId: string;
  hasSharedCommunity: boolean;
  isFriend: boolean;
}

/**
 * What the signed-in person lets others see of their profile, as this device knows it, and what others let them see.
 * None of it raises.
 */
export interface ProfilePrivacyService extends ReadableStore<ProfilePrivacySettings> {
  /** Reads the backend's settings. Without an answer those of this device stand, and aren't confirmed. */
  getOwnSettingsSnapshot(): Promise<{ settings: ProfilePrivacySettings; confirmed: boolean }>;
  /** The same for those who show nothing that isn't confirmed. */
  confirmOwn(): Promise<ServiceResult<ProfilePrivacySettings>>;
  updateOwn(changes: Partial<ProfilePrivacySettings>): Promise<ServiceResult<ProfilePrivacySettings>>;
  getProjection(viewing: ProfileViewing): Promise<ProfilePrivacyProjection>;
}

const projectionLifetime = 30_000;
/** What others have read with the old settings. */
const staleAfterChange = ['privacy-projection:', 'link-preview:profile:', 'link-preview:url:'];
const readFailed = failure('PRIVACY_READ_FAILED', 'The privacy settings could not be read.');
const changeFailed = failure('PRIVACY_CHANGE_FAILED', 'The privacy settings could not be changed.');

export function createProfilePrivacyService(
  shell: Pick<Shell, 'userId' | 'hasEnded'>,
  { getClient, requests }: ServiceBackend,
): ProfilePrivacyService {
  const inTurn = createTaskQueues();
  const own = createOwnRecord({
    key: 'zuvan.profilePrivacy.v1',
    userId: shell.userId,
    read: stored => mergePrivacySettings(defaultPrivacySettings, isRecord(stored) ? stored : {}),
  });

  const readOwn = () =>
    ask(
      getClient,
      client => client.rpc('get_own_profile_privacy_v3'),
      readFailed,
      rows => parseOwnPrivacyRow(firstRow(rows)),
    );

  async function change(changes: Partial<ProfilePrivacySettings>): Promise<ServiceResult<ProfilePrivacySettings>> {
    const current = await readOwn();
    if (!current.ok) return current;
    // Whoever has signed in meanwhile has settings of their own.
    if (shell.hasEnded) return changeFailed;
    const settings = mergePrivacySettings(current.data, changes);
    const update = toPrivacyArguments(settings);
    const answer = await ask(
      getClient,
      client => client.rpc('update_profile_privacy_v3', update),
      changeFailed,
      isDone => isDone === true || undefined,
    );
    if (!answer.ok) return answer;
    own.set(settings);
    for (const prefix of staleAfterChange) requests.invalidatePrefix(prefix);
    globalThis.dispatchEvent?.(new CustomEvent('zuvan:profile-privacy-changed'));
    return { ok: true, data: settings };
  }

  async function confirmOwn(): Promise<ServiceResult<ProfilePrivacySettings>> {
    const before = own.getSnapshot();
    const answer = await readOwn();
    // What the server has taken meanwhile is newer than this answer.
    if (answer.ok && own.getSnapshot() === before) own.set(answer.data);
    return answer.ok ? { ok: true, data: own.getSnapshot() } : answer;
  }

  async function readProjection(target_user_id: string): Promise<ProfilePrivacyProjection> {
    const answer = await ask(
      getClient,
      client => client.rpc('get_profile_privacy_projection_v3', { target_user_id }),
      readFailed,
      rows => {
        const row = firstRow(rows);
        return isRecord(row) ? parseProjectionRow(row) : undefined;
      },
    );
    return answer.ok ? answer.data : restrictedPrivacyProjection;
  }

  return {
    getSnapshot: own.getSnapshot,
    subscribe: own.subscribe,
    async getOwnSettingsSnapshot() {
      const confirmed = (await confirmOwn()).ok;
      return { settings: own.getSnapshot(), confirmed };
    },
    confirmOwn,
    updateOwn: changes => inTurn('own', () => change(changes)),
    async getProjection(viewing) {
      const { targetUserId } = viewing;
      const load = () => readProjection(targetUserId);
      return requests.share(`privacy-projection:${targetUserId}`, projectionLifetime, load, {
        cacheIf: projection => projection !== restrictedPrivacyProjection,
      });
    },
  };
}

export const profilePrivacyService = kept('profilePrivacyService', shell =>
  createProfilePrivacyService(shell, serviceBackend),
);
