/*
 * Lists the streams that publishers have planned, and reads and sets a person's reminders for
 * them. Each planned row is turned into a schedule, and those still without a publisher's name get
 * it from a second read of profiles. That second read can't fail the list: what it doesn't find
 * stays nameless. The reminder calls answer with schedule ids, or with the state that the backend
 * reports after the change.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { firstRow } from '#core/backend/firstRow.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { normalizeLiveShareCategory } from '#live/shares/liveScreenShareLiveness.ts';
import type { UpcomingPublisherSchedule } from '../liveNowRecords.ts';
import { listFailed, nameRefusal } from './directoryRefusals.ts';
import { readProfiles } from './readProfiles.ts';
import { readPublisherKind } from './readPublisherKind.ts';

interface ScheduleRow {
  readonly id: string;
  readonly publisher_user_id: string;
  readonly publisher_display_name?: string | null;
  readonly publisher_username?: string | null;
  readonly publisher_avatar_url?: string | null;
  readonly publisher_badge_type?: string | null;
  readonly title: string;
  readonly category: string;
  readonly language_code?: string | null;
  readonly scheduled_start_at: string;
}

/**
 * The name falls back from display name to username to nothing: ' ' and 'dora' give 'dora'. An
 * empty name is the sign by which addPublishers knows whom to look up.
 */
const toSchedule = (row: ScheduleRow): UpcomingPublisherSchedule => ({
  id: row.id,
  publisherUserId: row.publisher_user_id,
  publisherName: row.publisher_display_name?.trim() || row.publisher_username || '',
  publisherAvatarUrl: row.publisher_avatar_url ?? null,
  publisherKind: readPublisherKind(row.publisher_badge_type),
  title: row.title,
  category: normalizeLiveShareCategory(row.category),
  languageCode: row.language_code ?? '',
  scheduledStartAt: row.scheduled_start_at,
});

/** Where the list itself names nobody, their profiles do. Without an answer a stream stands there with its title alone. */
async function addPublishers(
  client: SupabaseClient | null,
  schedules: readonly UpcomingPublisherSchedule[],
): Promise<readonly UpcomingPublisherSchedule[]> {
  // Schedules that already carry a name cost no second request.
  const nameless = schedules.filter(({ publisherName }) => !publisherName).map(one => one.publisherUserId);
  if (!client || !nameless.length) return schedules;
  // Somebody with three nameless streams is asked for once, since the set drops the repeats.
  const profiles = new Map((await readProfiles(client, [...new Set(nameless)])).map(one => [one.id, one]));
  return schedules.map(schedule => {
    // A schedule that came with a name keeps it, even if the same person's profile was read for
    // another one.
    const profile = schedule.publisherName ? undefined : profiles.get(schedule.publisherUserId);
    if (!profile) return schedule;
    const { display_name, username, avatar_url: publisherAvatarUrl } = profile;
    // The picture is taken from the profile along with the name, also when the profile has none.
    return { ...schedule, publisherName: display_name?.trim() || username || '', publisherAvatarUrl };
  });
}

/**
 * Serves the list of reminders as well as the reply to setting one. Rows that are switched off can
 * be in the list, and are left out there.
 */
interface ReminderRow {
  readonly schedule_id: string;
  readonly enabled: boolean;
}

export const createScheduleList = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** The next ones first. */
  async listUpcomingSchedules(limit = 12): Promise<ServiceResult<readonly UpcomingPublisherSchedule[]>> {
    // The limit is kept between 1 and 40, so 0 asks for one stream and 100 for forty.
    const answer = await ask(
      getClient,
      client => client.rpc('list_upcoming_publisher_schedules', { p_limit: Math.min(40, Math.max(1, limit)) }),
      listFailed('Could not load Live Now.'),
      (rows: ScheduleRow[]) => rows.map(toSchedule),
    );
    // The client is fetched once more because the one above lives inside the callback. Should it
    // be gone by now, addPublishers returns the schedules as they are.
    return answer.ok ? { ok: true, data: await addPublishers(getClient(), answer.data) } : nameRefusal(answer);
  },

  /** Of which the person wants to be reminded. */
  listMyScheduleReminders: async (): Promise<ServiceResult<readonly string[]>> =>
    nameRefusal(
      await ask(
        getClient,
        client => client.rpc('list_my_publisher_stream_schedule_reminders'),
        listFailed('Could not load Live Now.'),
        (rows: ReminderRow[]) => rows.flatMap(({ schedule_id, enabled }) => (enabled ? schedule_id : [])),
      ),
    ),

  /** Answers whether there will be one. */
  setScheduleReminder: async (id: string, isWanted: boolean, minutes = 30): Promise<ServiceResult<boolean>> =>
    nameRefusal(
      await ask(
        getClient,
        client =>
          client.rpc('set_publisher_stream_schedule_reminder', {
            target_schedule_id: id,
            target_enabled: isWanted,
            target_minutes_before: minutes,
            target_channel: 'app',
          }),
        listFailed('Could not load Live Now.'),
        (reply: ReminderRow | ReminderRow[]) => firstRow(reply)?.enabled,
      ),
    ),
});
