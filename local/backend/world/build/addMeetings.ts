/*
 * Builds each planned meeting room together with the voice channel it belongs to, then the
 * sessions held in it. The channel is inserted first because the room stores its id, and the room
 * comes before its sessions for the same reason. All times are counted from the moment of the
 * build, so past meetings keep their distance from today.
 */
import type { Services } from '../../core/module.ts';
import { channel_categories, channels } from '../../modules/communities/communities.ts';
import { meeting_session_participants } from '../../modules/meetings/participants.ts';
import { type MeetingRoom, meeting_rooms } from '../../modules/meetings/rooms.ts';
import { meeting_sessions } from '../../modules/meetings/sessions.ts';
import { type MeetingRoomPlan, meetingRooms } from '../meetings.ts';
import { idOf, type PersonName } from '../people.ts';
import { steadyId } from '../steadyId.ts';

const day = 24 * 3_600_000;
const ago = (milliseconds: number) => new Date(Date.now() - milliseconds).toISOString();

/** At six in the evening of a day to come, or some hours later. */
const atSix = (inDays: number, hours = 0) =>
  new Date(new Date(Date.now() + inDays * day).setHours(18 + hours, 0, 0, 0)).toISOString();

/** Rooms where people have met for weeks, one of which is never empty. */
export function addMeetings(services: Services): void {
  for (const [position, plan] of meetingRooms.entries()) addRoom(services, plan, position);
}

function addRoom(services: Services, plan: MeetingRoomPlan, position: number): void {
  const { db } = services;
  const { community, title, about: description, mode, chat, hasWaitingRoom = false, inDays } = plan;
  const community_id = steadyId(`community ${community}`);
  const category_id = db(channel_categories).find({ community_id, name: 'Voice' })?.id ?? null;
  // Counted before the insert, so the new channel goes behind those already there: with three in
  // the category it gets position 3. Without a "Voice" category, the channels that have none are
  // counted.
  const place = db(channels).where({ community_id, category_id }).length;
  const { id: channel_id } = db(channels).insert({
    community_id,
    category_id,
    name: title,
    type: 'voice',
    position: place,
  });
  const room = db(meeting_rooms).insert({
    id: steadyId(`room ${title}`),
    community_id,
    channel_id,
    title,
    description,
    mode,
    position,
    waiting_room_enabled: hasWaitingRoom,
    join_policy: hasWaitingRoom ? 'approval_required' : 'members',
    linked_chat_channel_id: steadyId(`channel ${community} ${chat}`),
    workspace: mode,
    audience_mode: mode === 'stage',
    ...(inDays && {
      status: 'scheduled',
      scheduled_for: atSix(inDays),
      scheduled_end_at: atSix(inDays, 2),
    }),
  });
  for (const { daysAgo, minutes, people } of plan.past) {
    const began = daysAgo * day;
    // The end lies nearer to now than the start. A meeting of 90 minutes seven days ago starts 168
    // hours back and ends 166.5 hours back.
    addSession(services, room, people, ago(began), ago(began - minutes * 60_000));
  }
  if (plan.now) addSession(services, room, plan.now, ago(12 * 60_000));
}

function addSession(
  { db }: Services,
  { id: room_id, community_id, title }: MeetingRoom,
  people: readonly PersonName[],
  started_at: string,
  ended_at?: string,
): void {
  // Without ended_at the session is still running and gets an id derived from the title of the
  // room, which other code can work out again. Ended sessions are given no id here.
  const session = db(meeting_sessions).insert({
    ...(!ended_at && { id: steadyId(`meeting ${title}`) }),
    room_id,
    community_id,
    started_at,
    updated_at: started_at,
    ...(ended_at && { ended_at, status: 'ended', outcome_code: 'host_ended' }),
  });
  for (const [place, person] of people.entries()) {
    const user_id = idOf(person);
    db(meeting_session_participants).insert({
      session_id: session.id,
      room_id,
      user_id,
      provider_identity: user_id,
      meeting_role: place === 0 ? 'host' : 'participant',
      joined_at: started_at,
      updated_at: started_at,
      ...(ended_at ? { provider_presence: 'left', left_at: ended_at } : { provider_presence: 'connected' }),
    });
  }
}
