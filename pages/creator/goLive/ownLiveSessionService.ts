import type { SupabaseClient } from '@supabase/supabase-js';
import { regionalSafetyService } from '#account/eligibility/regionalSafetyService.ts';
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { pausedBy } from '#core/flags/pausedBy.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, renameRefusal, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { LiveShareCategory } from '#live/shares/liveScreenShareLiveness.ts';
import { type LiveShareRow, type LiveShareSession, mapLiveShareRow } from '#live/shares/liveShare.ts';

export interface BroadcastDestinations {
  readonly allowed: boolean;
  /** Also for everybody who looks through Live Now. */
  readonly categoryAllowed: boolean;
}

/** For the people of a channel, or for everybody. */
export type BroadcastDestination = 'community' | 'category';

/** A channel whose people somebody can broadcast to. */
export interface BroadcastTarget {
  readonly communityId: string;
  readonly communityName: string;
  readonly communityKind: string;
  readonly communityVisibility: string;
  readonly channelId: string;
  readonly channelName: string;
  readonly channelPrivate: boolean;
  /** Whether everybody may watch what comes from there. */
  readonly publicDiscoverable: boolean;
  readonly canPublishScreen: boolean;
  readonly canPublishAudio: boolean;
}

export interface BroadcastStartRequest {
  readonly communityId: string;
  readonly channelId: string;
  /** Of one attempt. Whoever repeats it, as after a lost answer, sends the same and gets the same broadcast. */
  readonly clientRequestId: string;
  readonly title: string;
  readonly category?: LiveShareCategory | null;
  readonly applicationName?: string | null;
  readonly description?: string | null;
  readonly languageCode?: string | null;
  readonly visibilityMode?: string | null;
  readonly scheduleEventId?: string | null;
  readonly destination?: BroadcastDestination | null;
}

type TargetRow = Readonly<Record<string, unknown>>;

const failures = {
  destinations: failure('LIVE_START_FAILED', 'Could not check broadcast permissions.'),
  targets: failure('LIVE_START_FAILED', 'Could not load broadcast targets.'),
  start: failure('LIVE_START_FAILED', 'Could not start the broadcast session.'),
  confirm: failure('LIVE_CONFIRM_FAILED', 'Could not confirm the live broadcast.'),
  abort: failure('LIVE_ABORT_FAILED', 'Could not abort the broadcast session.'),
};

const names = {
  PERMISSION_DENIED: 'LIVE_FORBIDDEN',
  CONFLICT: 'LIVE_SHARE_CONFLICT',
  VALIDATION_ERROR: 'LIVE_CHANNEL_INVALID',
  NOT_FOUND: 'LIVE_NOT_FOUND',
};

/**
 * Here the backend may give its reason beside the message. Other procedures are read without that, as there it can quote what
 * people wrote.
 */
const call = (procedure: string, args?: object) => async (client: SupabaseClient) => {
  const answer = await client.rpc(procedure, args);
  if (!answer.error) return answer;
  const { message, details, hint } = answer.error;
  return { ...answer, error: { ...answer.error, message: [message, details, hint].join(' ') } };
};

/**
 * How somebody goes live with what they have prepared: a broadcast is started, which gives it a room; confirmed, once its
 * picture arrives there; or aborted, if that never happens.
 */
export function createOwnLiveSessionService(backend: Pick<ServiceBackend, 'getClient'>) {
  const { getClient } = backend;
  const change = async (
    procedure: string,
    args: object,
    otherwise: ServiceFailure,
  ): Promise<ServiceResult<LiveShareSession>> => {
    const read = (reply: LiveShareRow | LiveShareRow[] | null) => {
      const [row] = [reply ?? []].flat();
      return row && mapLiveShareRow(row);
    };
    return renameRefusal(await ask(getClient, call(procedure, args), otherwise, read), names);
  };

  return {
    async getBroadcastDestinations(): Promise<ServiceResult<BroadcastDestinations>> {
      const answer = await ask(
        getClient,
        call('get_live_broadcast_destinations'),
        failures.destinations,
        (reply: unknown) =>
          isRecord(reply)
            ? { allowed: reply.allowed === true, categoryAllowed: reply.categoryAllowed === true }
            : undefined,
      );
      return renameRefusal(answer, names);
    },

    async listBroadcastTargets(): Promise<ServiceResult<readonly BroadcastTarget[]>> {
      const answer = await ask(
        getClient,
        call('list_go_live_broadcast_targets_v2'),
        failures.targets,
        (rows: unknown) => (Array.isArray(rows) ? (rows as TargetRow[]).map(toTarget) : []),
      );
      return renameRefusal(answer, names);
    },

    async startBroadcast(request: BroadcastStartRequest): Promise<ServiceResult<LiveShareSession>> {
      const paused = pausedBy('disableVoiceRooms', 'enableGoLive');
      if (paused) return paused;
      const safety = await regionalSafetyService.checkOperation(backend, 'live_host', request.communityId);
      if (!safety.ok) return safety;
      const broadcast = {
        target_community_id: request.communityId,
        target_channel_id: request.channelId,
        target_client_request_id: request.clientRequestId,
        target_title: request.title,
        target_category: request.category ?? 'other',
        target_application_name: request.applicationName ?? '',
        target_description: request.description ?? '',
        target_language_code: request.languageCode ?? '',
        target_visibility_mode: request.visibilityMode ?? 'channel_members',
        target_schedule_event_id: request.scheduleEventId ?? null,
        target_destination: request.destination ?? 'community',
      };
      return change('start_community_live_screen_broadcast_v3', broadcast, failures.start);
    },

    confirmBroadcast: (target_session_id: string) =>
      change('confirm_community_live_screen_broadcast', { target_session_id }, failures.confirm),

    abortBroadcast: (target_session_id: string) =>
      change('abort_community_live_screen_broadcast', { target_session_id }, failures.abort),
  };
}

export type OwnLiveSessionService = ReturnType<typeof createOwnLiveSessionService>;

export const ownLiveSessionService: OwnLiveSessionService = createOwnLiveSessionService(serviceBackend);

const toTarget = (row: TargetRow): BroadcastTarget => ({
  communityId: String(row.community_id),
  communityName: String(row.community_name),
  communityKind: String(row.community_kind),
  communityVisibility: String(row.community_visibility),
  channelId: String(row.channel_id),
  channelName: String(row.channel_name),
  channelPrivate: Boolean(row.channel_private),
  publicDiscoverable: Boolean(row.public_discoverable),
  canPublishScreen: Boolean(row.can_publish_screen),
  canPublishAudio: Boolean(row.can_publish_audio),
});
