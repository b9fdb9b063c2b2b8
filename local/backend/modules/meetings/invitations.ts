import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, id, int, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { liveSessionOf, meeting_sessions } from './sessions.ts';
import { requireManager } from './waiting.ts';

/** A link into one room. Of its token only the digest is known here. */
export const meeting_invites = table({
  id,
  room_id: uuid.refs('meeting_rooms', 'cascade'),
  session_id: uuid.null,
  invited_user_id: uuid.null,
  invited_by_user_id: uuid.refs('profiles', 'cascade'),
  role: oneOf('participant', 'viewer', 'guest'),
  token_hash: text.unique,
  token_hint: text,
  max_uses: int,
  use_count: int.default(0),
  created_at: now,
  expires_at: time,
  last_used_at: time.null,
  revoked_at: time.null,
});
export type MeetingInvite = Row<typeof meeting_invites>;

export const meeting_invite_uses = table({
  invite_id: uuid.pk.refs('meeting_invites', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  used_at: now,
  /** The one meeting to which a guest comes by it. */
  session_id: uuid.null,
});

const isOverFor = (db: Database, session_id: string | null): boolean =>
  session_id !== null && db(meeting_sessions).get(session_id)?.status !== 'live';

/** Whether somebody has come by it, and still can. */
function findUse(db: Database, invite_id: string, user_id: string) {
  const use = db(meeting_invite_uses).find({ invite_id, user_id });
  return use && { isOver: isOverFor(db, use.session_id) };
}

/** One for a single meeting ends with it. */
const isOver = (db: Database, { expires_at, session_id }: MeetingInvite): boolean =>
  expires_at <= currentTime() || isOverFor(db, session_id);

/** The invitation by which somebody may come into a room. */
export const invitationOf = (db: Database, room_id: string, user_id: string): MeetingInvite | undefined =>
  db(meeting_invites)
    .where({ room_id, revoked_at: null })
    .find(invite => !isOver(db, invite) && findUse(db, invite.id, user_id)?.isOver === false);

function statusOf(db: Database, invite: MeetingInvite) {
  if (invite.revoked_at) return 'revoked';
  if (invite.use_count >= invite.max_uses) return 'accepted';
  return isOver(db, invite) ? 'expired' : 'active';
}

function describe(db: Database, invite: MeetingInvite) {
  return {
    id: invite.id,
    roomId: invite.room_id,
    sessionId: invite.session_id,
    invitedUserId: invite.invited_user_id,
    invitedByUserId: invite.invited_by_user_id,
    role: invite.role,
    status: statusOf(db, invite),
    tokenHint: invite.token_hint,
    maxUses: invite.max_uses,
    useCount: invite.use_count,
    createdAt: invite.created_at,
    expiresAt: invite.expires_at,
    lastUsedAt: invite.last_used_at,
    revokedAt: invite.revoked_at,
  };
}

/** Clocks differ by some minutes. */
const longestMs = 30 * 24 * 3_600_000 + 5 * 60_000;

const details = {
  target_token_hash: text,
  target_token_hint: text,
  target_role: text,
  target_invited_user_id: uuid.null,
  target_session_id: uuid.null,
  target_expires_at: time,
  target_max_uses: int,
};
type Details = { [Name in keyof typeof details]: ReturnType<(typeof details)[Name]['parse']> };

function create(db: Database, invited_by_user_id: string, room_id: string, given: Details) {
  const time = Date.parse(given.target_expires_at) - Date.now();
  const isPossible = time > 0 && time <= longestMs && given.target_max_uses >= 1 && given.target_max_uses <= 100;
  if (!isPossible || !/^[\da-f]{64}$/.test(given.target_token_hash)) fail('MEETING_INVITE_INVALID', '23514');
  // No link makes anybody a host.
  const role = given.target_role === 'guest' || given.target_role === 'viewer' ? given.target_role : 'participant';
  return db(meeting_invites).insert({
    room_id,
    invited_by_user_id,
    role,
    session_id: given.target_session_id,
    invited_user_id: given.target_invited_user_id,
    token_hash: given.target_token_hash,
    token_hint: given.target_token_hint.slice(-8),
    max_uses: given.target_max_uses,
    expires_at: given.target_expires_at,
  });
}

export const create_meeting_invite = rpc(
  { target_room_id: uuid, ...details },
  ({ db, me }, { target_room_id, ...given }) => {
    requireManager(db, me, target_room_id);
    return describe(db, create(db, me, target_room_id, given));
  },
);

function revoke(db: Database, user: string, id: string): MeetingInvite {
  const invite = db(meeting_invites).get(id) ?? fail('MEETING_INVITE_NOT_FOUND');
  requireManager(db, user, invite.room_id);
  if (invite.revoked_at) fail('MEETING_INVITE_NOT_FOUND');
  return db(meeting_invites).update({ id }, { revoked_at: currentTime() })[0]!;
}
export const revoke_meeting_invite = rpc({ target_invite_id: uuid }, ({ db, me }, { target_invite_id }) =>
  describe(db, revoke(db, me, target_invite_id)),
);
export const regenerate_meeting_invite = rpc(
  { target_invite_id: uuid, ...details },
  ({ db, me }, { target_invite_id, ...given }) =>
    describe(db, create(db, me, revoke(db, me, target_invite_id).room_id, given)),
);

export const list_meeting_invites = rpc({ target_room_id: uuid }, ({ db, me }, { target_room_id: room_id }) => {
  requireManager(db, me, room_id);
  return db(meeting_invites)
    .page({ room_id }, { orderBy: 'created_at', descending: true, limit: 50 })
    .map(invite => describe(db, invite));
});

type InviteCode = 'INVITE_VALID' | 'INVITE_INVALID' | 'INVITE_REVOKED' | 'INVITE_EXPIRED' | 'INVITE_EXHAUSTED';

/** What a token is worth to somebody. Whoever has used it before may use it again. */
export function checkInvite(db: Database, room_id: string, token_hash: string, user_id: string) {
  const invite = db(meeting_invites).find({ room_id, token_hash });
  const isMeant = invite && (invite.invited_user_id ?? user_id) === user_id;
  const use = invite && findUse(db, invite.id, user_id);
  const alreadyRedeemed = use !== undefined;
  let code: InviteCode = 'INVITE_VALID';
  if (!isMeant) code = 'INVITE_INVALID';
  else if (invite.revoked_at) code = 'INVITE_REVOKED';
  else if (isOver(db, invite) || use?.isOver) code = 'INVITE_EXPIRED';
  else if (!alreadyRedeemed && invite.use_count >= invite.max_uses) code = 'INVITE_EXHAUSTED';
  return { invite: code === 'INVITE_VALID' ? invite : undefined, code, alreadyRedeemed };
}

/** Costs a use, but only once for each person. */
export function redeemInvite(db: Database, { id: invite_id, room_id, role }: MeetingInvite, user_id: string): void {
  if (db(meeting_invite_uses).has({ invite_id, user_id })) return;
  const session = role === 'guest' ? liveSessionOf(db, room_id) : undefined;
  db(meeting_invite_uses).insert({ invite_id, user_id, session_id: session?.id ?? null });
  const { use_count } = db(meeting_invites).need(invite_id);
  db(meeting_invites).update({ id: invite_id }, { use_count: use_count + 1, last_used_at: currentTime() });
}
