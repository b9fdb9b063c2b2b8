import { users } from '../../core/accountTables.ts';
import { type Ctx, fn, rpc } from '../../core/module.ts';
import { currentTime, Refusal, table, time, uuid } from '../../core/schema.ts';

/** What became of the mail that confirms an account's address. */
export const email_verifications = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  last_sent_at: time.null,
  reminder_dismissed_at: time.null,
  success_seen_at: time.null,
});

const minute = 60_000;

export const get_my_email_verification_status = rpc({}, ({ db, me }) => {
  const noted = db(email_verifications).get(me);
  const { email, email_confirmed_at } = db(users).need(me);
  return {
    status: email_confirmed_at ? 'verified' : 'pending',
    is_email_verified: email_confirmed_at !== null,
    email_masked: email.replace(/^(.).*@/, '$1…@'),
    last_sent_at: noted?.last_sent_at ?? null,
    reminder_dismissed_at: noted?.reminder_dismissed_at ?? null,
    success_seen_at: noted?.success_seen_at ?? null,
  };
});

export const getEmailVerificationStatus = fn('get-email-verification-status', ctx => {
  const status = get_my_email_verification_status.run(ctx, {}) as Record<string, unknown>;
  const rename = (name: string) => name.replaceAll(/_(.)/g, (_, letter: string) => letter.toUpperCase());
  return Object.fromEntries(Object.entries(status).map(([name, value]) => [rename(name), value]));
});

export const resendEmailVerification = fn('resend-email-verification', ({ db, me, auth }) => {
  const last = db(email_verifications).get(me)?.last_sent_at;
  if (last && Date.now() - Date.parse(last) < minute) throw new Refusal(429, 'RATE_LIMITED', 'RATE_LIMITED');
  db(email_verifications).upsert({ user_id: me, last_sent_at: currentTime() });
  auth.sendConfirmation(me);
  return { deliveryState: 'accepted' };
});

function note({ db, me }: Ctx, what: 'reminder_dismissed_at' | 'success_seen_at'): true {
  db(email_verifications).upsert({ user_id: me, [what]: currentTime() });
  return true;
}
export const dismiss_email_verification_reminder = rpc({}, ctx => note(ctx, 'reminder_dismissed_at'));
export const mark_email_verification_success_seen = rpc({}, ctx => note(ctx, 'success_seen_at'));
