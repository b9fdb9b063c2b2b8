import type { MediaSource } from '../../../sfu/accessToken.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, fn, type Services } from '../../core/module.ts';
import { Refusal } from '../../core/schema.ts';
import { profiles } from '../people/profiles.ts';
import { judgeAdmission } from './admission.ts';
import { changeParticipant } from './inside.ts';
import { type MeetingParticipant, meeting_session_participants, participantOf, roleAtArrival } from './participants.ts';
import { rightsOf } from './rights.ts';
import { type MeetingRoom, meeting_rooms, requireRoom } from './rooms.ts';
import { meeting_screen_leases, screenOf } from './screens.ts';
import { liveSessionOf, type MeetingSession, mediaRoomOf, meeting_sessions, requireSession } from './sessions.ts';
import { askToComeIn } from './waiting.ts';

interface TokenRequest {
  readonly roomId?: string;
  readonly sessionId?: string;
  readonly screenGrant?: 'apply' | 'revoke';
}

function sourcesOf(db: Database, room: MeetingRoom, person: MeetingParticipant): MediaSource[] {
  const { canPublishAudio, canPublishVideo, canPublishScreen } = rightsOf(room, person);
  const showsScreen = canPublishScreen && screenOf(db, person.session_id, person.user_id)?.is_granted;
  return [
    ...(canPublishAudio ? (['microphone'] as const) : []),
    ...(canPublishVideo ? (['camera'] as const) : []),
    ...(showsScreen ? (['screen_share', 'screen_share_audio'] as const) : []),
  ];
}

/** Lets the media server know at once what somebody may send now. */
export function applyRights(
  { db, mediaServer }: Pick<Services, 'db' | 'mediaServer'>,
  person: MeetingParticipant,
): void {
  const session = db(meeting_sessions).need(person.session_id);
  const sources = sourcesOf(db, requireRoom(db, session.room_id), person);
  mediaServer?.restrict(mediaRoomOf(session), person.user_id, sources);
}

function changeScreen(ctx: Ctx, session: MeetingSession, is_granted: boolean): MeetingParticipant {
  const { db, me: user_id } = ctx;
  const person = participantOf(db, session.id, user_id);
  const [lease] = db(meeting_screen_leases).update({ session_id: session.id, user_id }, { is_granted });
  if (!person || (is_granted && !lease)) throw new Refusal(409, 'CONFLICT', 'This person has no place for a screen.');
  applyRights(ctx, person);
  return person;
}

function arrive(db: Database, room: MeetingRoom, session: MeetingSession, user_id: string, isGuest: boolean) {
  const known = participantOf(db, session.id, user_id);
  if (known) return changeParticipant(db, known, { provider_presence: 'joining' });
  const meeting_role = roleAtArrival(db, room, session, user_id, isGuest);
  const place = { session_id: session.id, room_id: room.id, user_id, provider_identity: user_id };
  return db(meeting_session_participants).insert({ ...place, meeting_role });
}

/** Lets people into a meeting, or into its waiting room. */
export const meetingToken = fn<TokenRequest>('meeting-token', (ctx, { roomId, sessionId, screenGrant }) => {
  const { db, me, mediaServer } = ctx;
  if (!mediaServer) throw new Refusal(503, 'MEDIA_SERVER_MISSING', 'There is no media server.');
  const known = typeof roomId === 'string' && db(meeting_rooms).find({ id: roomId, archived_at: null });
  if (!known || typeof sessionId !== 'string') throw new Refusal(400, 'VALIDATION_ERROR', 'A meeting is required.');
  const session = requireSession(db, known.id, sessionId);
  // It may have moved to another room under those inside.
  const room = requireRoom(db, session.room_id);
  const { disposition, reason, isGuest } = judgeAdmission(ctx, room, me);
  if (session.id !== liveSessionOf(db, room.id)?.id) throw new Refusal(409, 'MEETING_ENDED', 'The meeting is over.');
  if (disposition === 'denied') throw new Refusal(403, `MEETING_${reason}`, 'This person may not come in.');
  const place = { roomId, sessionId, communityId: room.community_id };
  return db.transaction(() => {
    if (disposition === 'waiting') {
      // Whoever was removed gives their screen back, and doesn't ask to come in with that.
      if (screenGrant) throw new Refusal(403, 'FORBIDDEN', 'This person isn’t in the meeting.');
      const role = roleAtArrival(db, room, session, me, isGuest);
      const { id: waitingEntryId } = askToComeIn(db, { room, session, user: me, role });
      return { ...place, state: 'waiting', role, waitingEntryId, canSubscribe: true };
    }
    const person = screenGrant
      ? changeScreen(ctx, session, screenGrant === 'apply')
      : arrive(db, room, session, me, isGuest);
    const name = db(profiles).need(me).display_name;
    const sources = sourcesOf(db, room, person);
    return {
      ...place,
      state: 'authorized',
      role: person.meeting_role,
      canSubscribe: true,
      canPublishData: true,
      ...rightsOf(room, person),
      ...mediaServer.issueToken({ room: mediaRoomOf(session), identity: me, name, sources }),
      url: mediaServer.url,
      roomName: mediaRoomOf(session),
      identity: me,
      participantName: name,
    };
  });
});
