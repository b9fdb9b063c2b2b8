import { dubVoicePolicyVersion } from '#creator/dubbing/dubVoiceService.ts';
import type { Database } from '../../core/database.ts';
import { fn } from '../../core/module.ts';
import { int, oneOf, Refusal, type Row, table, text, uuid } from '../../core/schema.ts';
import { isPublisher } from './publishers.ts';

/** The voices in which creators are translated. What they record is measured here and not kept. */
export const dub_voices = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  language: oneOf('tr', 'de', 'en'),
  status: oneOf('samples', 'verified', 'training', 'ready').default('samples'),
  sample_seconds: int.default(0),
  /** What has to be read aloud, as a picture. */
  captcha: text.null,
});
type Voice = Row<typeof dub_voices>;

export const hasDubVoice = (db: Database, user_id: string): boolean => db(dub_voices).has({ user_id, status: 'ready' });

const enoughSeconds = 1_800;
const mostSeconds = 7_200;
/** Takes have 64 kbit/s. */
const bytesOfSecond = 8_000;
/** An empty picture: nobody here listens to whether a text was read. */
const emptyPicture = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

const refuse = (code: string) => new Refusal(409, code, 'This step is not open now.');

function takeStep(db: Database, user_id: string, action: string, body: unknown): void {
  const voice = db(dub_voices).get(user_id);
  const change = (changes: Partial<Voice>) => db(dub_voices).update({ user_id }, changes);
  if (action === 'state') return;
  if (action === 'create') {
    const { language, policyVersion } = body as { language: Voice['language']; policyVersion: string };
    if (policyVersion !== dubVoicePolicyVersion) throw refuse('DUB_CONSENT_OUTDATED');
    if (!voice) db(dub_voices).insert({ user_id, language });
    return;
  }
  if (!voice) throw refuse('DUB_VOICE_MISSING');
  if (action === 'delete') return void db(dub_voices).delete({ user_id });
  const seconds = Math.floor((body instanceof Uint8Array ? body.byteLength : 0) / bytesOfSecond);
  if (action === 'sample' && voice.status === 'samples') {
    change({ sample_seconds: Math.min(mostSeconds, voice.sample_seconds + seconds) });
  } else if (action === 'challenge' && voice.status === 'samples' && voice.sample_seconds >= enoughSeconds) {
    change({ captcha: emptyPicture });
  } else if (action === 'verify' && voice.captcha) change({ status: 'verified', captcha: null });
  else if (action === 'train' && voice.status === 'verified') change({ status: 'training' });
  else if (action === 'refresh') change({ status: voice.status === 'training' ? 'ready' : voice.status });
  else throw refuse('STATE_CHANGED');
}

export const liveDubVoice = fn('live-dub-voice', ({ db, me }, body, request) => {
  if (!isPublisher(db, me)) return { enabled: false };
  db.transaction(() => takeStep(db, me, new URL(request.url).searchParams.get('action') ?? '', body));
  const { status = 'none', sample_seconds: sampleSeconds = 0, captcha = null } = db(dub_voices).get(me) ?? {};
  return { enabled: true, maintenanceOnly: false, status, sampleSeconds, captcha };
});
