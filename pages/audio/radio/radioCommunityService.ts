import { ask } from '#core/backend/ask.ts';
import { readByIds } from '#core/backend/bulkReads.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const refusal = failure('AUDIO_REQUEST_FAILED', 'Corvela could not load the Radio station structure.');

/** A show that comes back each week. */
interface RadioProgram {
  readonly id: string;
  readonly title: string;
  readonly description: string;
  readonly hostUserIds: readonly string[];
  readonly slots: readonly RadioProgramSchedule[];
}

/** When a show is on the air, by the clock of its time zone. */
export interface RadioProgramSchedule {
  readonly id: string;
  /** 0 is Sunday. */
  readonly weekday: number;
  /** "20:30" */
  readonly startsAtLocal: string;
  readonly timeZone: string;
}

interface RadioAnnouncement {
  readonly id: string;
  readonly authorUserId: string | null;
  readonly body: string;
  readonly publishedAt: string;
}

/** What a station says of itself, besides its broadcasts. */
export interface RadioStationSnapshot {
  readonly timeZone: string;
  /** Where listeners talk to each other. Null where the station doesn't want that. */
  readonly chatChannelId: string | null;
  readonly programs: readonly RadioProgram[];
  readonly announcements: readonly RadioAnnouncement[];
}

interface SettingsRow {
  readonly schedule_timezone: string | null;
  readonly listener_chat_enabled: boolean;
  readonly listener_chat_channel_id: string | null;
}
interface ProgramRow {
  readonly id: string;
  readonly title: string;
  readonly description: string | null;
  readonly host_user_id: string | null;
}
interface HostRow {
  readonly program_id: string;
  readonly user_id: string;
}
interface SlotRow {
  readonly id: string;
  readonly program_id: string;
  readonly weekday: number;
  readonly starts_at_local: string;
  readonly timezone: string | null;
  readonly effective_until: string | null;
}
interface AnnouncementRow {
  readonly id: string;
  readonly author_id: string | null;
  readonly body: string;
  readonly published_at: string;
}

function createRadioCommunityService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    getShellSnapshot: (communityId: string): Promise<ServiceResult<RadioStationSnapshot>> =>
      ask(
        getClient,
        async client => {
          const own = { community_id: communityId };
          const running = { ...own, is_active: true };
          const [settings, programs, slots, announcements] = await Promise.all([
            client
              .from('radio_community_settings')
              .select<string, SettingsRow>('schedule_timezone, listener_chat_enabled, listener_chat_channel_id')
              .match(own)
              .maybeSingle(),
            client
              .from('radio_programs')
              .select<string, ProgramRow>('id, title, description, host_user_id')
              .match(running)
              .order('created_at')
              .limit(100),
            client
              .from('radio_program_schedules')
              .select<string, SlotRow>('id, program_id, weekday, starts_at_local, timezone, effective_until')
              .match(running)
              .order('weekday')
              .limit(200),
            client
              .from('radio_announcements')
              .select<string, AnnouncementRow>('id, author_id, body, published_at')
              .match(own)
              .order('published_at', { ascending: false })
              .limit(50),
          ]);
          for (const answer of [settings, programs, slots]) if (answer.error) return answer;
          if (announcements.error) return announcements;
          const shows = programs.data ?? [];
          const timeZone = settings.data?.schedule_timezone || 'UTC';
          const current = (slots.data ?? []).filter(isCurrent).map(slot => toSlot(slot, timeZone));
          const hosts = await readByIds<HostRow>(
            shows.map(({ id }) => id),
            slice => client.from('radio_program_hosts').select('program_id, user_id').in('program_id', slice),
          );
          if (hosts.error) return hosts;
          const data: RadioStationSnapshot = {
            timeZone,
            chatChannelId: settings.data?.listener_chat_enabled ? settings.data.listener_chat_channel_id : null,
            programs: shows.map(row => toProgram(row, current, hosts.data)),
            announcements: announcements.data.map(toAnnouncement),
          };
          return { ...announcements, data };
        },
        refusal,
      ),
  };
}

export const radioCommunityService = createRadioCommunityService(serviceBackend);

interface ProgramSlot extends RadioProgramSchedule {
  readonly programId: string;
}

const day = 86_400_000;

/** Its last day counts. */
const isCurrent = ({ effective_until: end }: SlotRow): boolean => !end || Date.parse(end) + day > serverClock.now();

const toSlot = ({ id, program_id, weekday, starts_at_local, timezone }: SlotRow, usualZone: string): ProgramSlot => ({
  id,
  programId: program_id,
  weekday,
  startsAtLocal: starts_at_local,
  timeZone: timezone || usualZone,
});

function toProgram(row: ProgramRow, slots: readonly ProgramSlot[], hosts: readonly HostRow[]): RadioProgram {
  const { id, title, description, host_user_id } = row;
  const others = hosts.filter(host => host.program_id === id).map(({ user_id }) => user_id);
  return {
    id,
    title,
    description: description ?? '',
    hostUserIds: [...new Set([...(host_user_id ? [host_user_id] : []), ...others])],
    slots: slots.filter(({ programId }) => programId === id),
  };
}

const toAnnouncement = ({ id, author_id, body, published_at }: AnnouncementRow): RadioAnnouncement => ({
  id,
  authorUserId: author_id,
  body,
  publishedAt: published_at,
});
