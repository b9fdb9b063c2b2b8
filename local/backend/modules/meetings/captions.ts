import type { Database } from '../../core/database.ts';
import { type Ctx, every, fn } from '../../core/module.ts';
import { oneOf, Refusal, table, uuid } from '../../core/schema.ts';
import { knownLanguages, listenTo } from '../voice/sampleSpeech.ts';
import { requireInside } from './inside.ts';
import { meeting_session_participants } from './participants.ts';
import { isManagerRole } from './rights.ts';
import { type MeetingSession, mediaRoomOf, meeting_sessions } from './sessions.ts';

export const meeting_caption_runs = table({
  session_id: uuid.pk.refs('meeting_sessions', 'cascade'),
  language: oneOf(...knownLanguages),
  status: oneOf('awaiting_consent', 'active', 'stopped').default('awaiting_consent'),
});

/** What people in a meeting have answered to the last request. */
export const meeting_caption_consents = table({
  session_id: uuid.pk.refs('meeting_sessions', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  decision: oneOf('accepted', 'declined'),
});

interface CaptionRequest {
  readonly action: 'status' | 'request' | 'consent' | 'stop';
  readonly roomId: string;
  readonly sessionId: string;
  readonly language?: string;
  readonly decision?: 'accepted' | 'declined';
}

const countMissing = (db: Database, session_id: string): number =>
  db(meeting_session_participants)
    .where({ session_id, provider_presence: 'connected' })
    .filter(({ user_id }) => !db(meeting_caption_consents).has({ session_id, user_id, decision: 'accepted' })).length;

/** Nobody is written down without having agreed: whoever comes later is asked too, and meanwhile it rests. */
function settle(db: Database, session_id: string) {
  const run = db(meeting_caption_runs).get(session_id);
  if (!run || run.status === 'stopped') return run;
  const status = countMissing(db, session_id) ? 'awaiting_consent' : 'active';
  if (status === run.status) return run;
  if (status === 'active') db(meeting_sessions).update({ id: session_id }, { captions_used: true });
  return db(meeting_caption_runs).update({ session_id }, { status })[0];
}

function act(db: Database, { id: session_id }: MeetingSession, user_id: string, request: CaptionRequest): void {
  const { action, language = 'en', decision } = request;
  if (action === 'request') {
    db(meeting_caption_consents).delete({ session_id });
    db(meeting_caption_runs).upsert({ session_id, language, status: 'awaiting_consent' });
  }
  if (action === 'consent' && decision) db(meeting_caption_consents).upsert({ session_id, user_id, decision });
  if (action === 'stop' || decision === 'declined') {
    db(meeting_caption_runs).update({ session_id }, { status: 'stopped' });
  }
}

/** Without them nobody can ask for captions in a meeting. */
const beyondStatus = { action: ['request', 'consent', 'stop'], language: true, decision: true } as const;

const answerCaptions = ({ db, me }: Ctx, request: CaptionRequest) => {
  const { session, own } = requireInside(db, request.roomId, request.sessionId, me);
  const canStart = isManagerRole(own.meeting_role);
  if ((request.action === 'request' || request.action === 'stop') && !canStart) {
    throw new Refusal(403, 'MEETING_FORBIDDEN', 'Only those who look after a meeting decide about its captions.');
  }
  return db.transaction(() => {
    act(db, session, me, request);
    const run = settle(db, session.id);
    const isAsked = run !== undefined && run.status !== 'stopped';
    const answer = db(meeting_caption_consents).find({ session_id: session.id, user_id: me });
    return {
      configured: true,
      canStart,
      errorCode: '',
      status: run?.status ?? 'idle',
      language: run?.language ?? 'en',
      consentRequired: isAsked,
      consentDecision: (isAsked && answer?.decision) || null,
      pendingConsentCount: isAsked ? countMissing(db, session.id) : 0,
    };
  });
};

export const meetingCaptions = fn('meeting-captions', answerCaptions, { beyondIn: beyondStatus });

export const writeMeetingCaptions = every(2_000, ({ db, mediaServer }) => {
  for (const { session_id, language } of db(meeting_caption_runs).where({ status: 'active' })) {
    const session = db(meeting_sessions).need(session_id);
    if (session.status !== 'live' || settle(db, session_id)?.status !== 'active') continue;
    const room = mediaRoomOf(session);
    for (const { speaker, id, translations } of listenTo({ mediaServer }, room)) {
      const attributes = { 'lk.segment_id': id, 'lk.transcription_final': 'true' };
      mediaServer?.sendText(room, 'lk.transcription', translations[language]!, speaker, attributes);
    }
  }
});
