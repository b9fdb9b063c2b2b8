import {
  capturePrivacyScope,
  isPrivacyScopeCurrent,
  type PrivacyScope,
  privacyScopedRevision,
  readPrivacyScoped,
  resolvePrivacyScopeClient,
  runInPrivacyScope,
  subscribePrivacyScope,
  withPrivacyScopeAuthorization,
  writePrivacyScoped,
} from '#core/settings/privacySettingsScope.ts';
import { createListeners } from '#core/state/listeners.ts';
import {
  defaultSafetySettings,
  type FriendRequestPrivacy,
  isRequestAudience,
  normalizeSafetyCenterSettings,
  readSafetySettings,
  restrictiveSafetySettings,
  type SafetyCenterSettings,
} from './safetyCenterSettings.ts';

const storageKey = 'zuvan.userSafetyCenter.v1';
const changes = createListeners<SafetyCenterSettings>();

const read = (scope: PrivacyScope): SafetyCenterSettings =>
  readSafetySettings(readPrivacyScoped(storageKey, scope)) ??
  (scope.mock ? defaultSafetySettings : restrictiveSafetySettings);

function write(patch: Partial<SafetyCenterSettings>, scope: PrivacyScope) {
  const settings = normalizeSafetyCenterSettings({ ...read(scope), ...patch });
  const isStored = writePrivacyScoped(storageKey, settings, scope);
  if (isPrivacyScopeCurrent(scope)) changes.tell(settings);
  return { ok: isStored, settings };
}

async function changeRequestPrivacy(audience: FriendRequestPrivacy, scope: PrivacyScope) {
  const failed = () => ({ ok: false, settings: read(scope) });
  if (!isRequestAudience(audience) || !isPrivacyScopeCurrent(scope)) return failed();
  if (scope.mock) return write({ whoCanSendFriendRequests: audience }, scope);
  const access = await resolvePrivacyScopeClient(scope);
  if (!access) return failed();
  const query = access.client
    .from('profiles')
    .update({ friend_request_privacy: audience })
    .eq('id', access.owner)
    .select('friend_request_privacy')
    .maybeSingle();
  const { data, error } = await withPrivacyScopeAuthorization(query, access);
  if (error || data?.friend_request_privacy !== audience || !isPrivacyScopeCurrent(scope)) return failed();
  return { ok: true, settings: write({ whoCanSendFriendRequests: audience }, scope).settings };
}

/** Who may approach a person, kept for each account on this device. Only the friend requests are the server's too. */
export const userSafetyCenterService = {
  getSettings: (): SafetyCenterSettings => read(capturePrivacyScope()),
  updateSettings: (patch: Partial<SafetyCenterSettings>): SafetyCenterSettings =>
    write(patch, capturePrivacyScope()).settings,

  updateFriendRequestPrivacy(audience: FriendRequestPrivacy): Promise<{ ok: boolean; settings: SafetyCenterSettings }> {
    const scope = capturePrivacyScope();
    return runInPrivacyScope(scope, () => changeRequestPrivacy(audience, scope));
  },

  async refreshRemotePrivacy(): Promise<SafetyCenterSettings> {
    const scope = capturePrivacyScope();
    const revision = privacyScopedRevision(storageKey, scope);
    const access = await resolvePrivacyScopeClient(scope);
    if (!access) return read(scope);
    const query = access.client.from('profiles').select('friend_request_privacy').eq('id', access.owner).maybeSingle();
    const { data } = await withPrivacyScopeAuthorization(query, access);
    const audience: unknown = data?.friend_request_privacy;
    const isNews = isPrivacyScopeCurrent(scope) && revision === privacyScopedRevision(storageKey, scope);
    return isNews && isRequestAudience(audience)
      ? write({ whoCanSendFriendRequests: audience }, scope).settings
      : read(scope);
  },

  /** What the server also knows, and whether others see the person online, stays with a live account. */
  resetSettings(): SafetyCenterSettings {
    const scope = capturePrivacyScope();
    const { enableReadReceipts, safetyTipsVisible } = defaultSafetySettings;
    return write(scope.mock ? defaultSafetySettings : { enableReadReceipts, safetyTipsVisible }, scope).settings;
  },

  /** Also tells when another person has signed in. */
  subscribe(listener: (settings: SafetyCenterSettings) => void): () => void {
    const stops = [changes.add(listener), subscribePrivacyScope(() => listener(read(capturePrivacyScope())))];
    return () => {
      for (const stop of stops) stop();
    };
  },

  getPrivacySummary(blockedCount: number): string {
    const { whoCanDmMe, enableReadReceipts } = read(capturePrivacyScope());
    const audience = whoCanDmMe === 'nobody' ? 'DMs disabled' : whoCanDmMe.replaceAll('_', ' ');
    return `${blockedCount} blocked users, ${audience}, read receipts ${enableReadReceipts ? 'on' : 'off'}.`;
  },
};
