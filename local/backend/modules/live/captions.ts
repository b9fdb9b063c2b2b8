import type { Database } from '../../core/database.ts';
import { every, fn } from '../../core/module.ts';
import { bool, id, int, oneOf, Refusal, table, uuid } from '../../core/schema.ts';
import { knownLanguages, listenTo } from '../voice/sampleSpeech.ts';
import { hasDubVoice } from './dubVoice.ts';
import { community_live_screen_sessions, isOver, type LiveShare, requireOwnShare, requireShare } from './shares.ts';

/** Each time that a broadcaster lets their stream be written down. */
export const live_caption_runs = table({
  id,
  session_id: uuid.refs('community_live_screen_sessions', 'cascade'),
  generation: int,
  source_language: oneOf(...knownLanguages),
  status: oneOf('active', 'stopped').default('active'),
  is_dubbed: bool.default(false),
});

/** What broadcasters have agreed to. With another wording they have to be asked again. */
const policyVersion = '2026-11-15';

interface CaptionRequest {
  readonly action: 'status' | 'start' | 'stop';
  readonly sessionId: string;
  readonly language?: string;
  readonly policyVersion?: string;
  readonly dubConsentVersion?: string;
}

const lastRun = (db: Database, session_id: string) =>
  db(live_caption_runs)
    .where({ session_id })
    .sort((one, other) => other.generation - one.generation)[0];

const workerOf = (run: { id: string }) => `zuvan-live-captions:${run.id}`;

export const liveCaptions = fn<CaptionRequest>('live-captions', ({ db, me }, request) => {
  const { action, sessionId } = request;
  if (action === 'status') return describe(db, requireShare(db, sessionId, me), me);
  const share = requireOwnShare(db, sessionId, me);
  if (action === 'start') {
    if (request.policyVersion !== policyVersion) throw new Refusal(409, 'CAPTION_CONSENT_OUTDATED', 'Ask again.');
    if (isOver(share)) throw new Refusal(404, 'LIVE_NOT_FOUND', 'This stream has ended.');
  }
  db.transaction(() => {
    const generation = (lastRun(db, share.id)?.generation ?? 0) + 1;
    db(live_caption_runs).update({ session_id: share.id }, { status: 'stopped' });
    if (action !== 'start') return;
    const is_dubbed = request.dubConsentVersion === policyVersion && hasDubVoice(db, me);
    const source_language = request.language ?? 'en';
    db(live_caption_runs).insert({ session_id: share.id, generation, source_language, is_dubbed });
  });
  return describe(db, share, me);
});

function describe(db: Database, share: LiveShare, reader: string) {
  const run = lastRun(db, share.id);
  return {
    sessionId: share.id,
    configured: true,
    policyVersion,
    roomName: share.livekit_room_name,
    broadcasterIdentity: share.broadcaster_user_id,
    canManage: reader === share.broadcaster_user_id,
    status: run && !isOver(share) ? run.status : 'stopped',
    ...(run && {
      captionId: run.id,
      generation: run.generation,
      sourceLanguage: run.source_language,
      workerIdentity: workerOf(run),
    }),
    dubAvailable: hasDubVoice(db, share.broadcaster_user_id),
    // Only for a stream whose broadcaster has agreed to be heard in other languages.
    dubTargets: run?.is_dubbed ? knownLanguages.filter(language => language !== run.source_language) : [],
  };
}

/** Only the broadcaster is written down, whoever else speaks in the room. */
export const writeLiveCaptions = every(2_000, ({ db, mediaServer }) => {
  for (const run of db(live_caption_runs).where({ status: 'active' })) {
    const share = db(community_live_screen_sessions).need(run.session_id);
    if (isOver(share)) continue;
    const room = share.livekit_room_name;
    for (const { speaker, id: segmentId, translations } of listenTo({ mediaServer }, room)) {
      if (speaker !== share.broadcaster_user_id) continue;
      const { id: captionId, generation, source_language: sourceLanguage } = run;
      const payload = { captionId, sessionId: share.id, generation, sourceLanguage, final: true, segmentId };
      const text = JSON.stringify({ ...payload, text: translations[sourceLanguage], translations });
      mediaServer?.sendText(room, 'zuvan.live.captions.v1', text, workerOf(run));
    }
  }
});
