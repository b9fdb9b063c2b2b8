import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { community_members } from '../communities/communities.ts';
import { notify } from '../notifications/notifications.ts';
import { profiles } from '../people/profiles.ts';
import { isManager, meeting_session_participants } from './participants.ts';
import { type MeetingRoom, meeting_rooms } from './rooms.ts';
import type { MeetingSession } from './sessions.ts';
import type { WaitingEntry } from './waiting.ts';

const linkTo = ({ community_id, id }: MeetingRoom, session_id: string) =>
  `zuvan://meeting/${community_id}/room/${id}/session/${session_id}`;

const about = (room: MeetingRoom, session_id: string) => ({
  category: 'event' as const,
  context_kind: 'meeting',
  context_label: room.title,
  community_id: room.community_id,
  meeting_room_id: room.id,
  meeting_session_id: session_id,
  deep_link: linkTo(room, session_id),
});

/** Whoever can let people in hears that somebody waits: those inside, or everybody who may as long as none of them is. */
export function tellManagers(db: Database, room: MeetingRoom, session: MeetingSession, entry: WaitingEntry): void {
  const mayAdmit = (user: string) => isManager(db, room, session, user);
  const inside = db(meeting_session_participants)
    .where({ session_id: session.id, provider_presence: 'connected' })
    .map(({ user_id }) => user_id)
    .filter(mayAdmit);
  const members = () => db(community_members).where({ community_id: room.community_id });
  const recipients = inside.length
    ? inside
    : members()
        .map(({ user_id }) => user_id)
        .filter(mayAdmit);
  const name = db(profiles).need(entry.user_id).display_name;
  for (const recipient_id of recipients) {
    notify(db, {
      ...about(room, session.id),
      recipient_id,
      actor_id: entry.user_id,
      notification_type: 'meeting_waiting_request',
      safe_metadata: {
        actor_display_name: name,
        content_url: linkTo(room, session.id),
        ...beyond({ room_title: room.title }),
      },
      title: name,
      preview: 'A participant is waiting to join.',
      source_event_id: `meeting-waiting-request:${entry.id}:${recipient_id}`,
    });
  }
}

/** Whoever waited may have gone elsewhere meanwhile. */
export function tellRequester(db: Database, entry: WaitingEntry): void {
  const room = db(meeting_rooms).need(entry.room_id);
  notify(db, {
    ...about(room, entry.session_id),
    recipient_id: entry.user_id,
    actor_id: entry.resolved_by_user_id,
    notification_type: 'meeting_waiting_result',
    safe_metadata: {
      content_url: linkTo(room, entry.session_id),
      ...beyond({ decision: entry.status, room_title: room.title }),
    },
    title: room.title,
    preview: entry.status === 'admitted' ? 'The host admitted you.' : 'You were not let in.',
    source_event_id: `meeting-waiting-result:${entry.id}:${entry.status}`,
  });
}
