import { readByIds } from '#core/backend/bulkReads.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';

export interface ProfileCommunity {
  readonly id: string;
  readonly name: string;
}

const lifetime = 30_000;

/** The communities that somebody's profile names, by their names. None when it hides them or nobody can say. */
export async function listProfileCommunities(
  userId: string,
  { getClient, requests }: Pick<ServiceBackend, 'getClient' | 'requests'> = serviceBackend,
): Promise<readonly ProfileCommunity[]> {
  const client = getClient();
  if (!client || !userId) return [];
  const args = { target_user_id: userId, result_limit: 1 };
  const { data } = await requests.share(
    `profile-domain:${userId}:mutual`,
    lifetime,
    async () => client.rpc('get_profile_domain_v1', args),
    { cacheIf: ({ error }) => !error },
  );
  if (!isRecord(data) || data.can_view_profile !== true || !Array.isArray(data.roles)) return [];
  if (isRecord(data.privacy) && data.privacy.show_communities === false) return [];
  const ids = new Set(data.roles.map(role => isRecord(role) && role.community_id).filter(id => typeof id === 'string'));
  const named = await readByIds<ProfileCommunity>([...ids], slice =>
    client.from('communities').select('id, name').in('id', slice),
  );
  return named.error ? [] : named.data.sort((one, other) => one.name.localeCompare(other.name));
}
