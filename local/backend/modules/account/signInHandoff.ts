/*
 * Passes a sign-in from a web page to the application by means of a nonce. `accountSite` looks up
 * the account, stores a handoff and puts its nonce into a link that opens the application.
 * `sessionContinue` takes the nonce back, first to show whose sign-in it is and then to open the
 * session. The table is all that the two share.
 */
import { fn } from '../../core/module.ts';
import { escapeText } from '../../core/page.ts';
import { fail, now, table, text, uuid } from '../../core/schema.ts';
import { randomWord } from '../../core/secrets.ts';
import { profiles } from '../people/profiles.ts';
import { showPage } from './providerPages.ts';

/** Sign-ins that began on the account site and wait for the application to take them over. */
export const sign_in_handoffs = table({
  nonce: text.pk,
  user_id: uuid.refs('auth.users', 'cascade'),
  created_at: now,
});

const lifetimeMs = 300_000;

/** "preview" tells whose sign-in it is, "poll" hands it out, once. */
export const sessionContinue = fn<{ phase: string; nonce: string }>(
  'session-continue',
  ({ db, auth, headers }, { phase, nonce }) => {
    const handoff = db(sign_in_handoffs).get(String(nonce));
    // Unknown, used and outdated nonces get the same answer. A handoff counts for five minutes
    // from its creation.
    if (!handoff || Date.parse(handoff.created_at) < Date.now() - lifetimeMs) return fail('HANDOFF_NOT_FOUND');
    const { user_id } = handoff;
    if (phase === 'preview') {
      const email_masked = auth.find({ id: user_id })!.email.replace(/^(.).*@/, '$1•••@');
      const display_name = db(profiles).get(user_id)?.display_name ?? null;
      return { status: 'ready', identity: { user_id, email_masked, display_name } };
    }
    // Checked before the delete, so an unknown phase leaves the handoff usable.
    if (phase !== 'poll') return fail('INVALID_PHASE');
    // Deleted before the session is opened, so that a second poll finds nothing.
    db(sign_in_handoffs).delete({ nonce: handoff.nonce });
    const { access_token, refresh_token } = auth.openSession(user_id, headers['user-agent']);
    return { status: 'ready', access_token, refresh_token };
  },
);

/** The one page of the account site that leads into the application. */
export const accountSite = fn('account-site', ({ db, auth }, _, request) => {
  const { searchParams } = new URL(request.url);
  const email = searchParams.get('email');
  // A missing and an unknown address both lead to the form, which has no action and so sends the
  // address back to this page in the query.
  const account = email && auth.find({ email });
  if (!account) {
    return showPage(
      'Corvela account',
      '<form><label>Your address <input name="email" type="email" required autofocus></label> <button>Sign in</button></form>',
    );
  }
  const nonce = randomWord(32);
  db(sign_in_handoffs).insert({ nonce, user_id: account.id });
  return showPage(
    'Corvela account',
    `<p>Signed in as ${escapeText(account.email)}.</p><a href="zuvan://auth/session?nonce=${nonce}">Continue in Corvela</a>`,
  );
});
