/*
 * Lets operators confirm that an applicant holds the social account they named, by comparing what
 * a message showed with the challenge issued for it. A match leads to contract_review, unless
 * another user has already proven the same account. A mismatch costs an attempt, and a recurring
 * job takes back challenges that are no longer open. Both a conflict and a lapsed or exhausted
 * challenge return the application to terms_agreed through giveBack. The answer to a verification
 * is worked out from the event that was kept, so a repeated request can be answered without trying
 * again.
 */
import type { Database } from '../../core/database.ts';
import { every, rpc } from '../../core/module.ts';
import { fail, id, now, oneOf, type Row, table, text, uuid } from '../../core/schema.ts';
import { tellApplicant } from '../creator/tellApplicant.ts';
import {
  challengeOf,
  daysAfter,
  describeChallenge,
  isOpen,
  method,
  plainAccount,
  program_challenges,
  recipientAccount,
} from './programAccounts.ts';
import {
  advance,
  note,
  type ProgramApplication,
  type ProgramEvent,
  program_applications,
} from './programApplications.ts';
import {
  answerOperator,
  asking,
  change,
  describeProgram,
  findProgram,
  listQueue,
  page,
  receiptOf,
  writing,
} from './programReview.ts';

/** Which messages operators have seen. */
export const program_observations = table({
  id,
  challenge_id: uuid.refs('program_challenges', 'cascade'),
  actor_id: uuid.null.refs('profiles', 'set null'),
  reference: text,
  outcome: oneOf('verified', 'ownership_conflict'),
  created_at: now,
});

function describeVerification(db: Database, application: ProgramApplication) {
  // An application in the queue may have no challenge yet. It is then shown as null, and canVerify
  // is false.
  const challenge = challengeOf(db, application);
  return {
    ...describeProgram(db, application),
    commercial: {
      challenge: challenge ? describeChallenge(challenge) : null,
      capabilities: { canVerify: challenge !== undefined && isOpen(challenge), canReadEvidence: true },
    },
  };
}

const permission = 'programs.verify_social';

export const list_root_program_verification_queue_v1 = rpc({ ...asking, ...page }, (ctx, args) =>
  answerOperator(ctx, args, 'verificationQueue', permission, () =>
    listQueue(ctx.db, ['terms_agreed', 'identity_verification'], args.target_after_id, args.target_limit),
  ),
);

export const get_root_program_verification_v1 = rpc({ ...asking, target_application_id: uuid }, (ctx, args) =>
  answerOperator(ctx, args, 'verificationDetail', permission, () =>
    describeVerification(ctx.db, findProgram(ctx.db, args.target_application_id)),
  ),
);

export const get_root_program_social_evidence_v1 = rpc({ ...asking, target_application_id: uuid }, (ctx, args) =>
  answerOperator(ctx, args, 'socialEvidence', permission, () => {
    // Looked up first so that an unknown application gives NOT_FOUND and not an empty list.
    const application_id = findProgram(ctx.db, args.target_application_id).id;
    // Goes through all challenges of the application, not just the current one, so evidence from
    // earlier ones stays visible. Rejected attempts write no observation and so do not appear. The
    // validity of a proof is counted from when it was observed, not from when it is read.
    return ctx
      .db(program_challenges)
      .where({ application_id })
      .flatMap(({ id: challenge_id, account: canonicalAccount }) =>
        ctx
          .db(program_observations)
          .where({ challenge_id })
          .map(observation => ({
            evidenceId: observation.id,
            schemaVersion: 1,
            challengeId: challenge_id,
            applicationId: application_id,
            canonicalAccount,
            recipientAccount,
            ...method,
            reference: observation.reference,
            actorId: observation.actor_id,
            outcome: observation.outcome,
            createdAt: observation.created_at,
            proofPolicyVersion: '1',
            proofValidUntil: daysAfter(Date.parse(observation.created_at), 90),
          })),
      );
  }),
);

/** What came of an attempt, by what was kept of it. */
function outcomeOf(db: Database, { event_type }: ProgramEvent, application: ProgramApplication) {
  if (event_type === 'SOCIAL_IDENTITY_VERIFIED') return { outcome: 'committed' };
  if (event_type === 'SOCIAL_OWNERSHIP_CONFLICT') {
    return { outcome: 'ownership_conflict', errorCode: 'OWNERSHIP_CONFLICT' };
  }
  // What remains is a rejected attempt. The event does not say whether it was the last, so that is
  // read from the challenge.
  const isLast = challengeOf(db, application)?.status === 'exhausted';
  return { outcome: 'attempt_rejected', errorCode: isLast ? 'ATTEMPTS_EXHAUSTED' : 'NONCE_INVALID' };
}

/** It is the applicant's turn again, who gets a new code or names another account. */
function giveBack(
  db: Database,
  known: ProgramApplication,
  news: 'renew' | 'asked',
  event: Omit<Parameters<typeof advance>[2], 'status'>,
): ProgramEvent {
  // Callers choose the news and the event but not the status, which is terms_agreed for each of
  // them.
  tellApplicant(db, { user_id: known.user_id, program: 'partner', news, application_id: known.id });
  return advance(db, known, { status: 'terms_agreed', ...event });
}

/** No operator can do anything with a code that is too old. */
export const expireCodes = every(5_000, ({ db }) =>
  db.transaction(() => {
    for (const known of db(program_applications).where({ status: 'identity_verification' })) {
      const challenge = challengeOf(db, known);
      // An application given back has left identity_verification, so the next run does not pick it
      // up again. One without a challenge is left alone.
      if (challenge && !isOpen(challenge)) giveBack(db, known, 'renew', { event_type: 'SOCIAL_CHALLENGE_EXPIRED' });
    }
  }),
);

/**
 * All but the challenge id may be null, so that an operator can also report a message in which
 * something was absent.
 */
const seen = {
  target_challenge_id: uuid,
  target_observed_nonce_digest: text.null,
  target_observed_account: text.null,
  target_observed_recipient: text.null,
  target_evidence_reference: text.null,
};

export const verify_root_program_social_challenge_v1 = rpc({ ...writing, ...seen }, (ctx, args) =>
  answerOperator(ctx, args, 'verifySocialChallenge', permission, () => {
    const { db, me: actor_id } = ctx;
    const event = change(ctx, permission, args, (known, keep) => {
      const reference = args.target_evidence_reference ?? '';
      // Takes 8 to 128 letters, digits, underscores, colons or hyphens: msg:1234 has 8 characters
      // and passes, msg:123 has 7 and is refused.
      if (!/^[\w:-]{8,128}$/.test(reference)) fail('VALIDATION_ERROR', 'PT422');
      const challenge = challengeOf(db, known);
      // The challenge has to be the application's current one and still issued. One that is
      // consumed, exhausted or in conflict is refused here, before anything is compared, and costs
      // no attempt.
      if (challenge?.id !== args.target_challenge_id || challenge.status !== 'issued') {
        return fail('CHALLENGE_INVALID', 'PT409');
      }
      // Catches a code that has lapsed but that expireCodes has not come to yet.
      if (!isOpen(challenge)) fail('CHALLENGE_EXPIRED', 'PT409');
      const settle = (changes: Partial<Row<typeof program_challenges>>) =>
        db(program_challenges).update({ id: challenge.id }, changes);

      // All three have to match. Accounts are brought into the same form on both sides before they
      // are compared, while the digest has to be equal as it is.
      const isProven =
        args.target_observed_nonce_digest === challenge.nonce_digest &&
        plainAccount(args.target_observed_account) === plainAccount(challenge.account) &&
        plainAccount(args.target_observed_recipient) === plainAccount(recipientAccount);
      if (!isProven) {
        // With 3 attempts left a mismatch leaves 2 and the challenge stays issued; with 1 left it
        // leaves 0, and the challenge is exhausted.
        const attempts_remaining = challenge.attempts_remaining - 1;
        settle({ attempts_remaining, status: attempts_remaining ? 'issued' : 'exhausted' });
        // A mismatch is an outcome to be kept, not a failure. This event carries the idempotency
        // key and is the one returned, so a repeat finds it and costs no further attempt. The
        // expiry event that may follow goes without the key.
        const event = note(db, known, { event_type: 'SOCIAL_ATTEMPT_REJECTED', ...keep });
        if (!attempts_remaining) giveBack(db, known, 'renew', { event_type: 'SOCIAL_CHALLENGE_EXPIRED' });
        return event;
      }
      // Only a proof by another user stands in the way: the same user may prove the account again
      // for another application. Both names go through plainAccount, so different spellings that
      // it makes equal count as one account.
      const isTaken = db(program_challenges)
        .where({ status: 'consumed' })
        .some(
          ({ account, application_id }) =>
            plainAccount(account) === plainAccount(challenge.account) &&
            db(program_applications).get(application_id)?.user_id !== known.user_id,
        );
      const outcome = isTaken ? 'ownership_conflict' : 'verified';
      db(program_observations).insert({ challenge_id: challenge.id, actor_id, reference, outcome });
      // Consumed is the status that the check above looks for, so from now on this account counts
      // as taken for other users.
      settle({ status: isTaken ? 'ownership_conflict' : 'consumed' });
      return isTaken
        ? giveBack(db, known, 'asked', { event_type: 'SOCIAL_OWNERSHIP_CONFLICT', ...keep })
        : advance(db, known, { status: 'contract_review', event_type: 'SOCIAL_IDENTITY_VERIFIED', ...keep });
    });
    // Read again, because the step has changed the status and the challenge since known was
    // loaded.
    const application = findProgram(db, event.application_id);
    return {
      application: describeVerification(db, application),
      ...outcomeOf(db, event, application),
      receipt: { ...receiptOf(event), entityId: args.target_challenge_id },
    };
  }),
);
