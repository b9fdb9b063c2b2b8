import type { PostgrestError } from '@supabase/supabase-js';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

export type GroupResult<Data> = ServiceResult<
  Data,
  'DM_GROUP_UNAVAILABLE' | 'DM_GROUP_REQUEST_FAILED' | 'CHANNEL_EMOJI_LOCKED'
>;

/** What the backend does with conversations of several people, by the names that it gives its operations. */
export interface GroupOperations {
  readGroupDmWorkspace<Data>(operation: 'list' | 'read', groupId: string | null): Promise<GroupResult<Data>>;
  callGroupDm<Data>(operation: string, groupId: string | null, payload?: object): Promise<GroupResult<Data>>;
}

const reader = 'read_group_dm_workspace_v1';
const unavailable = failure('DM_GROUP_UNAVAILABLE', 'Group conversations are unavailable.');

export function createGroupOperations({ getClient }: Pick<ServiceBackend, 'getClient'>): GroupOperations {
  async function callGroupDm<Data>(operation: string, groupId: string | null, payload: object = {}) {
    const client = getClient();
    if (!client) return unavailable;
    return settle<Data>(await client.rpc('group_dm_v1', { operation, group_id: groupId, payload }));
  }
  return {
    callGroupDm,
    async readGroupDmWorkspace<Data>(operation: 'list' | 'read', groupId: string | null) {
      const client = getClient();
      if (!client) return unavailable;
      const answer = await client.rpc(reader, { operation, group_id: groupId });
      return isReaderMissing(answer.error) ? callGroupDm<Data>(operation, groupId) : settle<Data>(answer);
    },
  };
}

/** Older backends read with the other procedure. */
const isReaderMissing = (error: PostgrestError | null): boolean =>
  error !== null && ['PGRST202', '42883'].includes(error.code) && error.message.includes(reader);

function settle<Data>({ data, error }: { data: Data | null; error: PostgrestError | null }): GroupResult<Data> {
  if (error?.message === 'CHANNEL_EMOJI_LOCKED') return failure(error.message, 'This emoji is for subscribers.');
  if (error || data === null) return failure('DM_GROUP_REQUEST_FAILED', 'The group conversation did not answer.');
  return { ok: true, data };
}

export const groupOperations = createGroupOperations(serviceBackend);
