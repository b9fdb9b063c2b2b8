import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, renameRefusal, type ServiceResult } from '#core/values/serviceResult.ts';
import { type LiveShareCategory, normalizeLiveShareCategory } from '#live/shares/liveScreenShareLiveness.ts';
import type { LiveShareStatus } from '#live/shares/liveShare.ts';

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
  /** The others look after its place. */
  readonly isOwner: boolean;
}

/** What became of a broadcast. Null is what nobody has counted. */
interface StudioSummary {
  readonly durationSeconds: number;
  readonly peakConcurrentViewers: number | null;
  readonly uniqueViewerCount: number | null;
  readonly chatMessageCount: number | null;
}

export type StudioDetails = Pick<StudioSession, 'title' | 'description' | 'category'>;

const failures = {
  open: failure('LIVE_STUDIO_FAILED', 'Could not open this broadcast.'),
  summary: failure('LIVE_SUMMARY_FAILED', 'Could not read how the last broadcast went.'),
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

    /** Nothing for an earlier broadcast than the last. */
    getSummary: (sessionId: string): Promise<ServiceResult<StudioSummary | undefined>> =>
      ask(
        getClient,
        client => client.rpc('read_my_creator_studio_overview_v1'),
        failures.summary,
        (reply: unknown) => (isRecord(reply) ? { latest: reply.latestSummary } : undefined),
      ).then(answer => (answer.ok ? { ok: true, data: readSummary(answer.data.latest, sessionId) } : answer)),

    async updateMetadata(target_session_id: string, { title, description, category }: StudioDetails) {
      const details = {
        ...{ target_session_id, target_title: title, target_description: description, target_category: category },
        ...{ target_application_name: null, target_language_code: null, target_chat_mode: null },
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
  readonly is_owner: boolean;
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
  isOwner: row.is_owner === true,
});

function readSummary(latest: unknown, sessionId: string): StudioSummary | undefined {
  if (!isRecord(latest) || latest.sessionId !== sessionId) return undefined;
  const count = (value: unknown) => (Number.isSafeInteger(value) && Number(value) >= 0 ? Number(value) : null);
  return {
    durationSeconds: count(latest.durationSeconds) ?? 0,
    peakConcurrentViewers: count(latest.peakConcurrentViewers),
    uniqueViewerCount: count(latest.uniqueViewerCount),
    chatMessageCount: count(latest.chatMessageCount),
  };
}
