import type { SupabaseClient } from '@supabase/supabase-js';
import type { CommunityMemberRecord } from '#communities/records/memberRecord.ts';
import { ask } from '#core/backend/ask.ts';
import { type BulkReply, readAllRows, readByIds } from '#core/backend/bulkReads.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { toMemberStatus } from '../records/memberStatus.ts';

interface MemberRow {
  id: string;
  community_id: string;
  user_id: string;
  role_id: string | null;
  joined_at: string;
}

interface ProfileRow {
  id: string;
  username: string | null;
  display_name: string | null;
  avatar_url: string | null;
  status: string | null;
  status_text: string | null;
}

interface RoleRow {
  member_id: string;
  role_id: string;
}

/** Whoever changes a membership drops what was kept: see `forgetMembership`. */
const lifetime = 15_000;
const listFailed = failure('MEMBERS_LIST_FAILED', 'Could not load community members.');

export function createCommunityMembersService({ getClient, requests }: ServiceBackend) {
  return {
    async listMembers(
      communityId: string,
      userIds?: readonly string[],
    ): Promise<ServiceResult<readonly CommunityMemberRecord[]>> {
      if (!communityId.trim()) return failure('VALIDATION_ERROR', 'Community ID is required.');
      const read = () => ask(getClient, client => readMembers(client, communityId, userIds), listFailed);
      if (userIds) return read();
      return requests.share(`community-members:${communityId}`, lifetime, read, {
        cacheIf: answer => answer.ok && answer.data.every(({ status }) => status !== null),
      });
    },
  };
}

export const communityMembersService = createCommunityMembersService(serviceBackend);

async function readMembers(
  client: SupabaseClient,
  communityId: string,
  userIds: readonly string[] | undefined,
): Promise<BulkReply<CommunityMemberRecord>> {
  const select = () =>
    client
      .from('community_members')
      .select('id, community_id, user_id, role_id, joined_at')
      .eq('community_id', communityId);
  const members = userIds
    ? await readByIds<MemberRow>(userIds, ids => select().in('user_id', ids))
    : await readAllRows<MemberRow>((from, to) => select().order('joined_at').order('id').range(from, to));
  if (members.error) return { ...members, data: [] };
  const { data: rows } = members;
  // Members without a name or a role are better than no members.
  const [profiles, roles] = await Promise.all([
    readProfiles(client, rows),
    readRoles(client, communityId, userIds && rows.map(member => member.id)),
  ]);
  const named = new Map(profiles.data.map(profile => [profile.id, profile]));
  const records = rows.map(row => {
    const record = toMemberRecord(row, named.get(row.user_id), roles.get(row.id));
    return profiles.error && !named.has(row.user_id) ? { ...record, status: null } : record;
  });
  return { data: records, error: null };
}

const readProfiles = (client: SupabaseClient, members: readonly MemberRow[]): Promise<BulkReply<ProfileRow>> =>
  readByIds(
    members.map(member => member.user_id),
    ids => client.from('profiles').select('id, username, display_name, avatar_url, status, status_text').in('id', ids),
  );

async function readRoles(
  client: SupabaseClient,
  communityId: string,
  memberIds: readonly string[] | undefined,
): Promise<Map<string, string[]>> {
  const select = () =>
    client.from('community_member_roles').select('member_id, role_id').eq('community_id', communityId);
  const { data } = memberIds
    ? await readByIds<RoleRow>(memberIds, ids => select().in('member_id', ids).order('role_id'))
    : await readAllRows<RoleRow>((from, to) => select().order('member_id').order('role_id').range(from, to));
  const held = Map.groupBy(data, row => row.member_id);
  return new Map([...held].map(([member, found]) => [member, found.map(row => row.role_id)]));
}

function toMemberRecord(row: MemberRow, profile?: ProfileRow, roleIds?: string[]): CommunityMemberRecord {
  return {
    id: row.id,
    communityId: row.community_id,
    userId: row.user_id,
    roleId: row.role_id,
    roleIds: roleIds ?? (row.role_id ? [row.role_id] : []),
    joinedAt: row.joined_at,
    displayName: profile?.display_name ?? null,
    username: profile?.username ?? null,
    avatarUrl: profile?.avatar_url ?? null,
    status: toMemberStatus(profile?.status),
    ...(!profile?.status && { isHidden: true }),
    statusText: profile?.status_text ?? null,
  };
}
