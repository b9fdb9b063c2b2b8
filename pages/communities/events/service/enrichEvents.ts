import type { PostgrestError, SupabaseClient } from '@supabase/supabase-js';
import { readByIds } from '#core/backend/bulkReads.ts';
import { readOwnId } from '#core/backend/serviceBackend.ts';
import { type CommunityEvent, type CommunityEventRow, mapCommunityEventRow } from '../communityEvent.ts';
import type { EventCovers } from '../eventCovers.ts';
import { readEventAnswer } from '../sharedEventSummary.ts';

/** Adds what no row says: how many come, what the person has to do with it, and the picture, which can be missing. */
export async function enrichEvents(
  client: SupabaseClient,
  { addressesOf }: Pick<EventCovers, 'addressesOf'>,
  rows: readonly CommunityEventRow[],
): Promise<Reply> {
  if (!rows.length) return { data: [], error: null };
  const ids = rows.map(({ id }) => id);
  const [counts, answers, reminders, invitations, pictures] = await Promise.all([
    client.rpc('event_attendee_counts', { target_event_ids: ids }),
    // The backend gives everybody only their own answers and reminders.
    readByIds(ids, slice => select(client, 'community_event_rsvps', 'event_id, status').in('event_id', slice)),
    readByIds(ids, slice =>
      select(client, 'community_event_reminders', 'event_id').in('event_id', slice).eq('enabled', true),
    ),
    readOwnId(client).then(userId =>
      readByIds(userId ? ids : [], slice =>
        select(client, 'event_invitations', 'event_id, status')
          .in('event_id', slice)
          .eq('user_id', userId)
          .in('status', ['pending', 'accepted']),
      ),
    ),
    addressesOf(rows.flatMap(({ cover_image }) => cover_image ?? [])),
  ]);
  const refused = [counts, answers, reminders, invitations].find(({ error }) => error);
  if (refused?.error) return { data: null, error: refused.error, status: refused.status };
  const countOf = new Map((counts.data ?? []).map((row: Count) => [row.event_id, row]));
  const statusIn = ({ data }: { data: OwnRow[] }) => new Map(data.map(row => [row.event_id, row.status]));
  const [answerTo, invitationTo, reminderOf] = [statusIn(answers), statusIn(invitations), statusIn(reminders)];
  const events = rows.map(row => {
    const count = countOf.get(row.id) as Count | undefined;
    const currentUserRsvp = readEventAnswer(answerTo.get(row.id));
    const inviteStatus = invitationTo.get(row.id);
    return mapCommunityEventRow(
      { ...row, cover_image: pictures.get(row.cover_image ?? '') ?? null },
      {
        attendeeCount: count?.attendee_count ?? 0,
        goingCount: count?.going_count ?? 0,
        waitlistCount: count?.waitlist_count ?? 0,
        reminderSet: reminderOf.has(row.id),
        ...(row.cover_image && { storedCover: row.cover_image }),
        ...(currentUserRsvp && { currentUserRsvp }),
        ...(inviteStatus && { inviteStatus }),
      },
    );
  });
  return { data: events, error: null };
}

type Reply =
  { data: readonly CommunityEvent[]; error: null } | { data: null; error: PostgrestError; status: number | undefined };

interface OwnRow {
  event_id: string;
  status?: string;
}
interface Count {
  event_id: string;
  attendee_count: number;
  going_count: number;
  waitlist_count: number;
}

const select = (client: SupabaseClient, table: string, columns: string) =>
  client.from(table).select<string, OwnRow>(columns);
