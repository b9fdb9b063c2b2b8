import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const refusals = {
  list: failure('AUDIO_REQUEST_FAILED', 'Corvela could not load the Radio production team.'),
  assign: failure('AUDIO_REQUEST_FAILED', 'This host assignment is not allowed by the common role hierarchy.'),
  remove: failure('AUDIO_REQUEST_FAILED', 'This host removal is blocked by the common role hierarchy.'),
  history: failure('AUDIO_REQUEST_FAILED', 'You do not have access to this Radio audit history.'),
};

export type RadioHostRole = 'producer' | 'host' | 'co_host';

export interface RadioSessionHost {
  readonly userId: string;
  readonly role: RadioHostRole;
}

/** Something that was done to a broadcast. */
export interface RadioAuditEntry {
  readonly id: string;
  readonly actorId: string | null;
  readonly type: string;
  /** As the backend has written it down. */
  readonly reason: string | null;
  readonly createdAt: string;
}

interface EventRow {
  readonly id: string;
  readonly actor_id: string | null;
  readonly target_type: string;
  readonly reason: string | null;
  readonly created_at: string;
}

/** Who makes a broadcast together, and what they did with it. */
function createRadioTeam({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    /** Whoever joined first is first. The person who has planned the broadcast needn't be among them. */
    getRadioSessionHosts: (sessionId: string): Promise<ServiceResult<readonly RadioSessionHost[]>> =>
      ask(
        getClient,
        client =>
          client
            .from('radio_session_hosts')
            .select<string, { user_id: string; host_role: RadioHostRole }>('user_id, host_role')
            .eq('radio_session_id', sessionId)
            .order('assigned_at'),
        refusals.list,
        (rows: readonly { user_id: string; host_role: RadioHostRole }[]) =>
          rows.map(({ user_id, host_role }) => ({ userId: user_id, role: host_role })),
      ),
    /** Gives another role to whoever is in the team already. */
    assignRadioHost: (target_session_id: string, { userId, role }: RadioSessionHost): Promise<ServiceResult> =>
      ask(
        getClient,
        client =>
          client.rpc('assign_radio_session_host', {
            target_session_id,
            target_user_id: userId,
            target_host_role: role,
          }),
        refusals.assign,
      ),
    removeRadioHost: (target_session_id: string, userId: string): Promise<ServiceResult> =>
      ask(
        getClient,
        client => client.rpc('remove_radio_session_host', { target_session_id, target_user_id: userId }),
        refusals.remove,
      ),
    /** The newest first, as far back as is worth knowing. */
    getRadioAuditHistory: (target_session_id: string): Promise<ServiceResult<readonly RadioAuditEntry[]>> =>
      ask(
        getClient,
        client => client.rpc('list_radio_session_audit', { target_session_id, result_limit: 30 }),
        refusals.history,
        (rows: readonly EventRow[]) =>
          rows.map(({ id, actor_id, target_type, reason, created_at }) => ({
            id,
            actorId: actor_id,
            type: target_type,
            reason,
            createdAt: created_at,
          })),
      ),
  };
}

export const radioTeam = createRadioTeam(serviceBackend);
