import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, int, text, time, uuid } from '../../core/schema.ts';
import { profiles } from '../people/profiles.ts';
import { areApart } from '../people/relations.ts';
import { tellOfEvent } from './eventNotices.ts';
import { event_invitations, requireOwnEvent } from './events.ts';

/** To somebody here, or to an address: whose owner finds it in their account, or brings the digest from the letter. */
export const invite_to_event = rpc(
  {
    target_event_id: uuid,
    invited_user: uuid.null,
    invited_email_raw: text.null,
    token_hash_value: text.null,
    expires_in_hours: int.default(168),
  },
  ({ db, auth, me }, args) => {
    const event = requireOwnEvent(db, args.target_event_id, me);
    const invited_email = args.invited_email_raw;
    const user_id = args.invited_user ?? (invited_email && auth.find({ email: invited_email })?.id) ?? null;
    if (!user_id && !invited_email) fail('EVENT_INVITATION_INVALID', '23514');
    if (user_id && (!db(profiles).get(user_id) || areApart(db, me, user_id))) fail('PERMISSION_DENIED', '42501');
    const earlier = db(event_invitations).find(
      ({ event_id, ...other }) =>
        event_id === event.id &&
        (user_id ? other.user_id === user_id : other.invited_email === invited_email) &&
        (other.status !== 'pending' || other.expires_at > currentTime()),
    );
    if (earlier) return earlier;
    const expires_at = time.parse(new Date(Date.now() + args.expires_in_hours * 3_600_000).toISOString());
    const invitation = { event_id: event.id, user_id, invited_email, expires_at, invited_by: me };
    const invited = db(event_invitations).insert({ ...invitation, token_hash: args.token_hash_value });
    if (user_id) tellOfEvent(db, 'invited', event, user_id, me);
    return { ...invited, token_hash: null };
  },
);

const reply = { invite_id: uuid, provided_token_hash: text.null };

export const accept_event_invite = rpc(reply, ({ db, me }, args) => answer(db, me, args, 'accepted'));
export const decline_event_invite = rpc(reply, ({ db, me }, args) => answer(db, me, args, 'declined'));

function answer(
  db: Database,
  user_id: string,
  { invite_id, provided_token_hash }: { invite_id: string; provided_token_hash: string | null },
  status: 'accepted' | 'declined',
): void {
  const invitation = db(event_invitations).get(invite_id);
  const hasLetter = provided_token_hash !== null && invitation?.token_hash === provided_token_hash;
  if (invitation?.user_id !== user_id && !hasLetter) fail('EVENT_INVITATION_NOT_FOUND');
  if ((invitation?.expires_at ?? '') < currentTime()) fail('EVENT_INVITATION_EXPIRED');
  db(event_invitations).update({ id: invite_id }, { user_id, status });
}
