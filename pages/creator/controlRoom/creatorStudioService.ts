import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, renameRefusal, type ServiceResult } from '#core/values/serviceResult.ts';
import { type LiveShareCategory, normalizeLiveShareCategory } from '#live/shares/liveScreenShareLiveness.ts';
import type { LiveShareStatus } from '#live/shares/liveShare.ts';

/** Why somebody else than its broadcaster has ended a stream. */
const stopReasons = ['ban', 'right', 'place', 'moderator'] as const;

/** A broadcast as its control room knows it. */
export interface StudioSession {
  readonly id: string;
  readonly communityId: string;
  readonly communityName: string;
  readonly channelId: string;
  readonly channelName: string;
  readonly title: string;
  readonly description: string;
  readonly category: LiveShareCategory;
  readonly status: LiveShareStatus;
  readonly startedAt: string;
  readonly endedAt: string | null;
  readonly viewerCount: number;
  /** Who would like to watch, but has no place yet. */
  readonly waitingCount: number;
  /** Of those, who goes first. */
  readonly priorityCount: number;
  /** How many can watch at a time; null without a limit. */
  readonly capacity: number | null;
  /** The others look after its place. */
  readonly isOwner: boolean;
  /** For its broadcaster alone. */
  readonly stopped?: { readonly reason: (typeof stopReasons)[number]; readonly note: string | null } | undefined;
}

export type StreamDetails = Pick<StudioSession, 'title' | 'description' | 'category'>;

const failures = {
  open: failure('LIVE_STUDIO_FAILED', 'Could not open this broadcast.'),
  update: failure('LIVE_UPDATE_FAILED', 'Could not change the details of this broadcast.'),
};
const names = { PERMISSION_DENIED: 'LIVE_FORBIDDEN', NOT_FOUND: 'LIVE_NOT_FOUND' };

/** What broadcasters do from their control room. */
export function createCreatorStudioService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    async authorizeStudio(target_session_id: string): Promise<ServiceResult<StudioSession>> {
      const answer = await ask(
        getClient,
        client => client.rpc('authorize_creator_studio_access', { target_session_id }),
        failures.open,
        (rows: Row[] | null) => rows?.[0] && toStudioSession(rows[0]),
      );
      return renameRefusal(answer, names);
    },

    async updateMetadata(target_session_id: string, { title, description, category }: StreamDetails) {
      const details = {
        target_session_id,
        target_title: title,
        target_description: description,
        target_category: category,
        target_application_name: null,
        target_language_code: null,
        target_chat_mode: null,
      };
      const procedure = 'update_community_live_screen_broadcast_metadata';
      return renameRefusal(await ask(getClient, client => client.rpc(procedure, details), failures.update), names);
    },
  };
}

export type CreatorStudioService = ReturnType<typeof createCreatorStudioService>;

export const creatorStudioService: CreatorStudioService = createCreatorStudioService(serviceBackend);

interface Row {
  readonly session_id: string;
  readonly community_id: string;
  readonly community_name?: string | null;
  readonly channel_id: string;
  readonly channel_name?: string | null;
  readonly title: string;
  readonly description?: string | null;
  readonly category: string;
  readonly status: LiveShareStatus;
  readonly started_at: string;
  readonly ended_at: string | null;
  readonly viewer_count?: number | null;
  readonly waiting_count?: number | null;
  readonly priority_waiting_count?: number | null;
  readonly viewer_capacity?: number | null;
  readonly is_owner: boolean;
  readonly stop_reason?: string | null;
  readonly stop_note?: string | null;
}

function readStop({ stop_reason, stop_note = null }: Row): StudioSession['stopped'] {
  const reason = stopReasons.find(word => word === stop_reason);
  return reason && { reason, note: stop_note };
}

const toStudioSession = (row: Row): StudioSession => ({
  id: row.session_id,
  communityId: row.community_id,
  communityName: row.community_name ?? '',
  channelId: row.channel_id,
  channelName: row.channel_name ?? '',
  title: row.title,
  description: row.description ?? '',
  category: normalizeLiveShareCategory(row.category),
  status: row.status,
  startedAt: row.started_at,
  endedAt: row.ended_at,
  viewerCount: Number(row.viewer_count ?? 0),
  waitingCount: Number(row.waiting_count ?? 0),
  priorityCount: Number(row.priority_waiting_count ?? 0),
  capacity: row.viewer_capacity ?? null,
  isOwner: row.is_owner === true,
  stopped: readStop(row),
});
