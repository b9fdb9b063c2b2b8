/*
 * Issues the secret by which applicants prove an Instagram account, and lets them change the
 * profiles they named. Both calls start with `findOwn`, which refuses an outdated revision, and
 * end with `advance`, which raises it. Issuing moves the application to 'identity_verification';
 * amending takes it back to 'terms_agreed'. Either one revokes the challenges still marked as
 * issued.
 */
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, fail, id, int, json, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { fingerprint, randomHex } from '../../core/secrets.ts';
import {
  advance,
  applying,
  findOwn,
  type ProgramApplication,
  type ProgramContent,
  snapshotsOf,
  tellAnew,
} from './programApplications.ts';

/** Whoever owns an account can send a secret from it. Only its digest is kept. */
export const program_challenges = table({
  id,
  application_id: uuid.refs('program_applications', 'cascade'),
  account: text,
  nonce_digest: text,
  status: oneOf('issued', 'consumed', 'revoked', 'exhausted', 'ownership_conflict').default('issued'),
  attempts_remaining: int.default(5),
  created_at: now,
  expires_at: time,
});
type Challenge = Row<typeof program_challenges>;

const day = 86_400_000;
/**
 * Counts days of exactly 24 hours in UTC: a start of 0 and 1 day give 1970-01-02T00:00:00.000Z.
 */
export const daysAfter = (start: number, days: number) => new Date(start + days * day).toISOString();

/** To whom the messages go. */
export const recipientAccount = '@corvela';
export const method = { methodVersion: 'Instagram DM 1', channel: 'local_fixture', synthetic: true };
export const plainAccount = (account: string | null) => (account ?? '').trim().replace(/^@/, '').toLowerCase();

export const challengeOf = (db: Database, { id: application_id }: ProgramApplication): Challenge | undefined =>
  db(program_challenges).where({ application_id }).at(-1);

/**
 * The date is checked too, because a challenge that runs out keeps its 'issued' status in the
 * table.
 */
export const isOpen = ({ status, expires_at }: Challenge) => status === 'issued' && Date.parse(expires_at) > Date.now();

export const describeChallenge = ({ id, account, status, expires_at, attempts_remaining }: Challenge) => ({
  id,
  canonicalAccount: account,
  recipientAccount,
  ...method,
  status,
  expiresAt: expires_at,
  attemptsRemaining: attempts_remaining,
  secretAvailable: false,
  recovery: 'regenerate',
});

/** Only now an account can be proven, or another one named. */
function requireAgreed({ status }: ProgramApplication): void {
  if (status !== 'terms_agreed' && status !== 'identity_verification') fail('INVALID_TRANSITION', 'PT409');
}

/** Gives the applicant the secret that they send from their account. It is never shown again. */
export const issue_program_social_challenge = rpc(
  { ...applying, target_canonical_account: text, target_regenerate: bool },
  ({ db, me: user_id }, { target_canonical_account, target_regenerate, ...args }) => {
    const known = findOwn(db, user_id, args);
    requireAgreed(known);
    const last = challengeOf(db, known);
    // An open challenge is replaced only on request; one that has expired or was revoked needs no
    // such flag.
    if (last && isOpen(last) && !target_regenerate) fail('INVALID_TRANSITION', 'PT409');
    // Only an Instagram profile from the latest snapshot will do, so an account that was amended
    // away can't be proven.
    const profile = snapshotsOf(db, known.id)
      .at(-1)!
      .content.socialProfiles.find(
        ({ platform, handle }) =>
          platform === 'instagram' && plainAccount(handle) === plainAccount(target_canonical_account),
      );
    if (!profile) return fail('VALIDATION_ERROR', 'PT422');
    const nonce = randomHex(32);
    // Revoking comes before the insert; the other way round it would hit the new challenge as
    // well.
    db(program_challenges).update({ application_id: known.id, status: 'issued' }, { status: 'revoked' });
    const challenge = db(program_challenges).insert({
      application_id: known.id,
      account: `@${plainAccount(profile.handle)}`,
      nonce_digest: fingerprint(nonce),
      expires_at: daysAfter(Date.now(), 1),
    });
    advance(db, known, { status: 'identity_verification', event_type: 'SOCIAL_CHALLENGE_ISSUED', actor_id: user_id });
    // The secret leaves in this answer alone, as the table has just its fingerprint.
    return { nonce, challenge: describeChallenge(challenge) };
  },
);

export const amend_program_social_profiles = rpc(
  { ...applying, target_profiles: json<ProgramContent['socialProfiles']>(), target_reason: text.null },
  ({ db, me: actor_id }, { target_profiles: socialProfiles, target_reason: public_reason, ...args }) => {
    const known = findOwn(db, actor_id, args);
    requireAgreed(known);
    if (!socialProfiles.length) fail('VALIDATION_ERROR', 'PT422');
    db(program_challenges).update({ application_id: known.id, status: 'issued' }, { status: 'revoked' });
    const snapshot_id = tellAnew(db, known, { socialProfiles });
    const event = { event_type: 'SOCIAL_PROFILES_AMENDED', actor_id, snapshot_id, public_reason };
    // Going back to 'terms_agreed' holds even if a challenge was already out, so the applicant has
    // to ask for a new one.
    advance(db, known, { status: 'terms_agreed', ...event });
    return { id: known.id, status: 'terms_agreed' };
  },
);
