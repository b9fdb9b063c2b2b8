import type { SupabaseClient } from '@supabase/supabase-js';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { type CommunityRow, mapCommunityRow } from '../records/communityRecord.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import type { CommunityList } from './communityList.ts';
import { describeCommunity } from './createWorkspaceCommunity.ts';

interface MembershipNeeds {
  userId: string;
  communities: CommunityList;
  reloadCommunities(): Promise<unknown>;
  reloadStructure(communityId: string): Promise<unknown>;
}

/** Keeps up with which communities somebody is in, wherever that changes, and with what these are called and look like. */
export function followMemberships(client: SupabaseClient, needs: MembershipNeeds): () => void {
  const { userId, communities, reloadCommunities, reloadStructure } = needs;

  async function enter({ id, community_id: communityId }: { id: string; community_id: string }): Promise<void> {
    const { members = [], structureStatus } = communities.find(communityId) ?? {};
    // Whoever is let back in at once may still stand here as the member that they were, and be about to be taken out.
    if (members.some(member => member.id === id)) return;
    await reloadCommunities();
    // Visitors know less of it than members.
    if (structureStatus === 'ready') await reloadStructure(communityId);
  }

  /** Of a membership that has ended the backend tells the id alone, whosever it was. */
  function leave(membershipId: string): void {
    for (const { id, members } of communities.getSnapshot()) {
      const gone = members.find(member => member.id === membershipId);
      if (gone?.userId === userId) void reloadCommunities();
      else if (gone) communities.patchCommunity(id, { members: members.filter(member => member !== gone) });
    }
  }

  const members = { schema: 'public', table: 'community_members' };
  const own = { ...members, filter: `user_id=eq.${userId}` };
  const all = { schema: 'public', table: 'communities' };
  return uniqueRealtimeSubscription(
    client,
    'memberships',
    userId,
    channel =>
      void channel
        .on<{ id: string; community_id: string }>('postgres_changes', { event: 'INSERT', ...own }, ({ new: row }) =>
          enter(row),
        )
        .on<{ id: string }>('postgres_changes', { event: 'DELETE', ...members }, ({ old }) => old.id && leave(old.id))
        .on<CommunityRow>('postgres_changes', { event: 'UPDATE', ...all }, ({ new: row }) => {
          const known = communities.find(row.id);
          if (known && !isOutdated(known, row)) {
            communities.patchCommunity(row.id, describeCommunity(mapCommunityRow(row)));
          }
        }),
    { onJoined: (_, isReturn) => void (isReturn && reloadCommunities()) },
  );
}

/** News of one change may come after the answer to the next. */
export const isOutdated = (known: Pick<WorkspaceCommunity, 'updatedAt'>, row: Pick<CommunityRow, 'updated_at'>) =>
  Date.parse(row.updated_at) < Date.parse(known.updatedAt ?? '');
