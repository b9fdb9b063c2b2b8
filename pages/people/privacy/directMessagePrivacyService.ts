import {
  capturePrivacyScope,
  isPrivacyScopeCurrent,
  type PrivacyScope,
  resolvePrivacyScopeClient,
  runInPrivacyScope,
  withPrivacyScopeAuthorization,
} from '#core/settings/privacySettingsScope.ts';
import type { SafetyCenterSettings } from './safetyCenterSettings.ts';
import { userSafetyCenterService } from './userSafetyCenterService.ts';

/** Who may begin a direct conversation. The server's word decides; the safety record repeats it. */
export type DirectMessagePrivacy = 'everyone' | 'friends' | 'no_one';

const mirrored: Record<DirectMessagePrivacy, SafetyCenterSettings['whoCanDmMe']> = {
  everyone: 'everyone',
  friends: 'friends_only',
  no_one: 'nobody',
};
const isPrivacy = (value: unknown): value is DirectMessagePrivacy => typeof value === 'string' && value in mirrored;

function getLocalPrivacy(): DirectMessagePrivacy {
  const { whoCanDmMe } = userSafetyCenterService.getSettings();
  if (whoCanDmMe === 'nobody') return 'no_one';
  return whoCanDmMe === 'friends_only' ? 'friends' : 'everyone';
}

function keep(privacy: DirectMessagePrivacy): void {
  const whoCanDmMe = mirrored[privacy];
  if (userSafetyCenterService.getSettings().whoCanDmMe !== whoCanDmMe) {
    userSafetyCenterService.updateSettings({ whoCanDmMe });
  }
}

async function call(scope: PrivacyScope, procedure: string, args: Record<string, unknown> = {}): Promise<unknown> {
  const access = await resolvePrivacyScopeClient(scope);
  if (!access) return undefined;
  const { data, error } = await withPrivacyScopeAuthorization(access.client.rpc(procedure, args), access);
  return error || !isPrivacyScopeCurrent(scope) ? undefined : data;
}

export const directMessagePrivacyService = {
  getLocalPrivacy,

  /** The server's value, or the local one while nobody answers. */
  getPrivacy(): Promise<DirectMessagePrivacy> {
    const scope = capturePrivacyScope();
    return runInPrivacyScope(scope, async () => {
      const privacy = await call(scope, 'get_direct_message_privacy');
      if (isPrivacy(privacy)) keep(privacy);
      return getLocalPrivacy();
    });
  },

  updatePrivacy(privacy: DirectMessagePrivacy): Promise<{ ok: boolean; value: DirectMessagePrivacy }> {
    const scope = capturePrivacyScope();
    return runInPrivacyScope(scope, async () => {
      const isDone =
        isPrivacy(privacy) &&
        (scope.mock || (await call(scope, 'update_direct_message_privacy', { next_privacy: privacy })) === true);
      if (isDone) keep(privacy);
      return { ok: isDone, value: getLocalPrivacy() };
    });
  },
};
