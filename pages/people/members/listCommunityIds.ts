import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const lifetime = 30_000;
const unavailable = failure('PROFILE_FETCH_FAILED', "Somebody's communities could not be read.");

/** The communities that somebody's profile names: none when it hides them. */
export function listCommunityIds(
  userId: string,
  { getClient, requests }: Pick<ServiceBackend, 'getClient' | 'requests'> = serviceBackend,
): Promise<ServiceResult<readonly string[]>> {
  const args = { target_user_id: userId, result_limit: 1 };
  return ask(
    getClient,
    client =>
      requests.share(
        `profile-domain:${userId}:mutual`,
        lifetime,
        async () => client.rpc('get_profile_domain_v1', args),
        { cacheIf: ({ error }) => !error },
      ),
    unavailable,
    readCommunityIds,
  );
}

function readCommunityIds(profile: unknown): string[] {
  if (!isRecord(profile) || profile.can_view_profile !== true || !Array.isArray(profile.roles)) return [];
  if (isRecord(profile.privacy) && profile.privacy.show_communities === false) return [];
  const ids = profile.roles.map(role => isRecord(role) && role.community_id).filter(id => typeof id === 'string');
  return [...new Set(ids)];
}
