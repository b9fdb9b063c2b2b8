/*
 * Takes a broadcaster's own stream from its start through heartbeats and edits to its end.
 * Starting checks the input, then the regional rules, and only then calls the backend. The session
 * it answers with carries the id that the later calls need, and those share one helper that
 * refuses a blank id and maps the returned row. Apart from that, a broadcaster can ask whether to
 * send a smaller picture.
 */
import { regionalSafetyService } from '#account/eligibility/regionalSafetyService.ts';
import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';
import { isLiveShareCategory } from '../liveScreenShareLiveness.ts';
import {
  type LiveShareRow,
  type LiveShareSession,
  type LiveShareStatus,
  type LiveShareUpsertInput,
  mapLiveShareRow,
} from '../liveShare.ts';
import { nameLiveRefusal, sessionIdMissing } from './liveRefusals.ts';

const failures = {
  upsert: failure('LIVE_UPSERT_FAILED', 'Could not start the live screen share.'),
  heartbeat: failure('LIVE_HEARTBEAT_FAILED', 'Could not send the live share heartbeat.'),
  end: failure('LIVE_END_FAILED', 'Could not end the live screen share.'),
  update: failure('LIVE_UPDATE_FAILED', 'Could not update this live share. You may not be the broadcaster.'),
};

/** The longest that a shared screen waits to hear whether it should be smaller. */
const budgetPatience = 4_000;

/**
 * Gives the first fault in list order, or `undefined` when there is none. Absent optional fields
 * are judged by their defaults, so a missing title has length 0.
 */
function findFault(input: LiveShareUpsertInput): ServiceFailure | undefined {
  const { communityId, channelId, livekitRoomName, title = '', applicationName = '', category = 'other' } = input;
  // The order decides which message wins: a blank community together with a title of 161
  // characters reports only the community. The room name is measured trimmed, so six characters
  // padded with spaces to ten are still too short.
  const faults: readonly [isFault: boolean, message: string][] = [
    [!communityId.trim(), 'Community ID is required.'],
    [!channelId.trim(), 'Channel ID is required.'],
    [livekitRoomName.trim().length < 8, 'A valid LiveKit room name is required.'],
    [title.length > 160, 'Title must be 160 characters or fewer.'],
    [applicationName.length > 120, 'Application name must be 120 characters or fewer.'],
    [!isLiveShareCategory(category), 'Invalid live share category.'],
  ];
  // Without a fault `find` gives `undefined`, which can't be destructured; the empty array leaves
  // `message` undefined instead.
  const [, message] = faults.find(([isFault]) => isFault) ?? [];
  return message === undefined ? undefined : failure('VALIDATION_ERROR', message);
}

/** What people do with their own stream. */
export function createBroadcasting(backend: Pick<ServiceBackend, 'getClient'>) {
  const { getClient } = backend;
  // The keys of `args` are the procedure's own argument names and are sent exactly as given. Since
  // this function isn't async, the refusal of a blank id has to be wrapped in a promise.
  const change = (
    procedure: string,
    args: { readonly target_session_id: string; readonly [name: string]: unknown },
    otherwise: ServiceFailure,
  ): Promise<ServiceResult<LiveShareSession>> =>
    args.target_session_id.trim()
      ? ask(
          getClient,
          client => client.rpc(procedure, args),
          otherwise,
          (row: LiveShareRow | null) => row && mapLiveShareRow(row),
        ).then(nameLiveRefusal)
      : Promise.resolve(sessionIdMissing);

  return {
    /** Begins a stream in a voice channel, or goes on with the one that the person has there. */
    async upsertLiveShare(input: LiveShareUpsertInput): Promise<ServiceResult<LiveShareSession>> {
      const fault = findFault(input);
      if (fault) return fault;
      // Runs after the input check, so faulty input never costs this call, and before the request,
      // so a refusal leaves no stream begun. The refusal is returned unchanged.
      const safety = await regionalSafetyService.checkOperation(backend, 'live_host', input.communityId);
      if (!safety.ok) return safety;
      // Absent fields are sent as empty values, 0 or `other`, whereas an update sends null for
      // them. The room name is trimmed just as it was for the length check.
      const share = {
        target_community_id: input.communityId,
        target_channel_id: input.channelId,
        target_livekit_room_name: input.livekitRoomName.trim(),
        target_title: input.title ?? '',
        target_category: input.category ?? 'other',
        target_application_name: input.applicationName ?? '',
        target_participant_count: input.participantCount ?? 0,
      };
      return ask(
        getClient,
        client => client.rpc('upsert_community_live_screen_session', share),
        failures.upsert,
        (row: LiveShareRow | null) => row && mapLiveShareRow(row),
      ).then(nameLiveRefusal);
    },

    /** A sign of life. Of a stream that has been ended elsewhere it answers that. */
    heartbeatLiveShare: (
      target_session_id: string,
      { participantCount, status = 'live' }: { participantCount?: number; status?: LiveShareStatus } = {},
    ) =>
      change(
        'heartbeat_community_live_screen_session',
        { target_session_id, target_participant_count: participantCount ?? null, target_status: status },
        failures.heartbeat,
      ),

    // The type admits only the two final statuses, so this can't be used to move a stream back to
    // a running one.
    endLiveShare: (target_session_id: string, target_status: 'ended' | 'terminated' = 'ended') =>
      change('end_community_live_screen_session', { target_session_id, target_status }, failures.end),

    /** What isn't given stays as it is. */
    updateLiveShareMetadata(
      id: string,
      { title, category, applicationName }: Pick<LiveShareUpsertInput, 'title' | 'category' | 'applicationName'>,
    ) {
      // Null stands for a field that wasn't given. `??` lets an empty string through, so `title:
      // ''` is sent as a change while a missing title is sent as null. The last three are always
      // null, because this method takes no input for them.
      const changes = {
        target_title: title ?? null,
        target_category: category ?? null,
        target_application_name: applicationName ?? null,
        target_description: null,
        target_language_code: null,
        target_chat_mode: null,
      };
      const procedure = 'update_community_live_screen_broadcast_metadata';
      return change(procedure, { target_session_id: id.trim(), ...changes }, failures.update);
    },

    /** Whether the media servers ask for a smaller picture. Who hears nothing goes on as before. */
    async requiresEconomyQuality(): Promise<boolean> {
      const client = getClient();
      if (!client) return false;
      // The signal starts counting down when it is created, so each call needs a new one. After
      // 4000 ms it aborts the request, which the client reports as `error` and not as an
      // exception.
      const patience = AbortSignal.timeout(budgetPatience);
      const { data, error } = await client.rpc('read_my_live_resource_budget_v1').abortSignal(patience);
      // An error, an empty answer and any other quality all come out as `false`.
      return !error && data?.quality === 'economy';
    },
  };
}
