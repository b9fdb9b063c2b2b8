import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import {
  capturePrivacyScope,
  isPrivacyScopeCurrent,
  type PrivacyScope,
  type PrivacyScopeClient,
  privacyScopedRevision,
  readPrivacyScoped,
  resolvePrivacyScopeClient,
  runInPrivacyScope,
  subscribePrivacyScope,
  withPrivacyScopeAuthorization,
  writePrivacyScoped,
} from '#core/settings/privacySettingsScope.ts';
import { createListeners } from '#core/state/listeners.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { applyPrivacyProjection } from './applyPrivacyProjection.ts';
import { projectDemoPrivacy } from './demo/projectDemoPrivacy.ts';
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

export interface ProfileViewing {
  targetUserId: string;
  viewerUserId: string;
  hasSharedCommunity: boolean;
  isFriend: boolean;
}

const storageKey = 'zuvan.profilePrivacy.v1';
const projectionLifetime = 30_000;
/** What others have read with the old settings. */
const staleAfterChange = ['privacy-projection:', 'link-preview:profile:', 'link-preview:url:'];
const changes = createListeners<ProfilePrivacySettings>();

function readLocal(scope: PrivacyScope): ProfilePrivacySettings {
  const stored = readPrivacyScoped(storageKey, scope);
  return isRecord(stored) ? mergePrivacySettings(defaultPrivacySettings, stored) : defaultPrivacySettings;
}

function keep(settings: ProfilePrivacySettings, scope: PrivacyScope): boolean {
  const isStored = writePrivacyScoped(storageKey, settings, scope);
  changes.tell(settings);
  return isStored;
}

async function readServer(access: PrivacyScopeClient, scope: PrivacyScope): Promise<ProfilePrivacySettings | null> {
  const query = access.client.rpc('get_own_profile_privacy_v3');
  const { data, error } = await withPrivacyScopeAuthorization(query, access);
  if (error || !Array.isArray(data) || !isPrivacyScopeCurrent(scope)) return null;
  return parseOwnPrivacyRow(data[0]);
}

async function change(patch: Partial<ProfilePrivacySettings>, scope: PrivacyScope) {
  const failed = () => ({ ok: false, settings: readLocal(scope) });
  if (!isPrivacyScopeCurrent(scope)) return failed();
  if (scope.mock) {
    const settings = mergePrivacySettings(readLocal(scope), patch);
    return { ok: keep(settings, scope), settings };
  }
  const access = await resolvePrivacyScopeClient(scope);
  const current = access && (await readServer(access, scope));
  if (!current) return failed();
  const settings = mergePrivacySettings(current, patch);
  const query = access.client.rpc('update_profile_privacy_v3', toPrivacyArguments(settings));
  const { data, error } = await withPrivacyScopeAuthorization(query, access);
  if (error || data !== true || !isPrivacyScopeCurrent(scope)) return failed();
  keep(settings, scope);
  for (const prefix of staleAfterChange) requestDiscipline.invalidatePrefix(prefix);
  globalThis.dispatchEvent?.(new CustomEvent('zuvan:profile-privacy-changed'));
  return { ok: true, settings };
}

async function getOwnSettingsSnapshot(): Promise<{ settings: ProfilePrivacySettings; confirmed: boolean }> {
  const scope = capturePrivacyScope();
  const revision = privacyScopedRevision(storageKey, scope);
  const access = await resolvePrivacyScopeClient(scope);
  const settings = access && (await readServer(access, scope));
  // What was changed meanwhile is newer than this answer.
  if (!settings || revision !== privacyScopedRevision(storageKey, scope)) {
    return { settings: readLocal(scope), confirmed: false };
  }
  keep(settings, scope);
  return { settings, confirmed: true };
}

async function readProjection(targetUserId: string): Promise<ProfilePrivacyProjection> {
  const reply = await getSupabaseClient()?.rpc('get_profile_privacy_projection_v3', { target_user_id: targetUserId });
  const row = Array.isArray(reply?.data) ? reply.data[0] : undefined;
  return reply && !reply.error && isRecord(row) ? parseProjectionRow(row) : restrictedPrivacyProjection;
}

/** What people let others see of their profile. None of it raises; without an answer the local copy stands. */
export const profilePrivacyService = {
  getLocalSettings: (): ProfilePrivacySettings => readLocal(capturePrivacyScope()),

  /** Hears of every change of the local copy, also when another person signs in. */
  subscribe(listener: (settings: ProfilePrivacySettings) => void): () => void {
    const stops = [changes.add(listener), subscribePrivacyScope(() => listener(readLocal(capturePrivacyScope())))];
    return () => {
      for (const stop of stops) stop();
    };
  },

  getOwnSettingsSnapshot,
  getOwnSettings: async (): Promise<ProfilePrivacySettings> => (await getOwnSettingsSnapshot()).settings,

  updateOwn(patch: Partial<ProfilePrivacySettings>): Promise<{ ok: boolean; settings: ProfilePrivacySettings }> {
    const scope = capturePrivacyScope();
    return runInPrivacyScope(scope, () => change(patch, scope));
  },

  async getProjection(viewing: ProfileViewing): Promise<ProfilePrivacyProjection> {
    const scope = capturePrivacyScope();
    if (scope.mock) return projectDemoPrivacy(viewing, readLocal(scope));
    const { targetUserId } = viewing;
    const load = () => readProjection(targetUserId);
    return requestDiscipline.share(`privacy-projection:${targetUserId}`, projectionLifetime, load, {
      cacheIf: projection => projection !== restrictedPrivacyProjection,
    });
  },

  applyProjection: applyPrivacyProjection,
};
