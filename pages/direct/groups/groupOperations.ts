import type { PostgrestError, SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { followRows } from '#core/realtime/followRows.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** What the backend does with conversations of several people, by the names that it gives its operations. */
export interface GroupOperations {
  readGroupDmWorkspace<Data>(operation: 'list' | 'read', groupId: string | null): Promise<ServiceResult<Data>>;
  callGroupDm<Data>(operation: string, groupId: string | null, payload?: object): Promise<ServiceResult<Data>>;
  /** Tells when something about a call in one of the person's groups has changed, or may have. */
  followCalls(userId: string, onChange: () => void): () => void;
}

const reader = 'read_group_dm_workspace_v1';
const failed = failure('DM_GROUP_REQUEST_FAILED', 'The group conversation did not answer.');

export function createGroupOperations({ getClient }: Pick<ServiceBackend, 'getClient'>): GroupOperations {
  const call = (client: SupabaseClient, operation: string, group_id: string | null, payload: object = {}) =>
    client.rpc('group_dm_v1', { operation, group_id, payload });
  return {
    callGroupDm: <Data>(operation: string, groupId: string | null, payload?: object) =>
      ask(
        getClient,
        client => call(client, operation, groupId, payload),
        failed,
        (data: Data | null) => data,
      ),
    readGroupDmWorkspace: <Data>(operation: 'list' | 'read', groupId: string | null) =>
      ask(
        getClient,
        async client => {
          const answer = await client.rpc(reader, { operation, group_id: groupId });
          return isReaderMissing(answer.error) ? call(client, operation, groupId) : answer;
        },
        failed,
        (data: Data | null) => data,
      ),
    followCalls: (userId, onChange) =>
      followRows(getClient(), { table: 'group_calls', id: userId, topic: 'group-calls' }, () => onChange()),
  };
}

/** Older backends read with the other procedure. */
const isReaderMissing = (error: PostgrestError | null): boolean =>
  error !== null && ['PGRST202', '42883'].includes(error.code) && error.message.includes(reader);

export const groupOperations = createGroupOperations(serviceBackend);
