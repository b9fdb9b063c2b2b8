import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, fail, json, text, time, uuid } from '../../core/schema.ts';
import { areApart, areFriends } from '../people/relations.ts';
import {
  endGroupCallForAll,
  excludeFromGroupCall,
  leaveGroupCall,
  startGroupCall,
} from '../voice/groupCallRequests.ts';
import { sendToGroup } from './groupMessages.ts';
import { group_conversation_members, group_conversations, groupMediaBucket, isInGroup } from './groups.ts';
import { listGroups, readGroup } from './readGroups.ts';

const mostPeople = 50;
const longestName = 80;
const forever = time.parse('9999-12-31T23:59:59Z');
const request = { operation: text, group_id: uuid.null };

type Details = Record<string, unknown>;
type GroupChange = (ctx: Ctx, group_id: string, details: Details) => unknown;

export const read_group_dm_workspace_v1 = rpc(request, (ctx, args) => {
  if (args.operation === 'list') return listGroups(ctx);
  return args.operation === 'read' ? readGroup(ctx, requireGroup(ctx, args)) : fail('DM_GROUP_OPERATION_UNKNOWN');
});

export const group_dm_v1 = rpc(
  {
    ...request,
    operation: text.beyondAs('leaveCall'),
    payload: json<Details>().default(() => ({})),
  },
  (ctx, { payload, ...args }) => {
    if (args.operation === 'availability') return { enabled: true };
    if (args.operation === 'create') return createGroup(ctx, payload);
    const change = changes[args.operation] ?? fail('DM_GROUP_OPERATION_UNKNOWN');
    change(ctx, requireGroup(ctx, args), payload);
    return { ok: true };
  },
);

function requireGroup({ db, me }: Ctx, { group_id }: { group_id: string | null }): string {
  return group_id !== null && isInGroup(db, group_id, me) ? group_id : fail('DM_GROUP_FORBIDDEN', '42501');
}

function requireName(name: unknown): string {
  const title = String(name).trim();
  return title && title.length <= longestName ? title : fail('DM_GROUP_INVALID', '23514');
}

const mayInvite = ({ db, me }: Ctx, user: string) => areFriends(db, me, user) && !areApart(db, me, user);

function createGroup(ctx: Ctx, { name, invitees }: Details) {
  const { db, me } = ctx;
  const people = Array.isArray(invitees) ? [...new Set(invitees.map(String))] : [];
  const isAllowed = people.length > 0 && people.length < mostPeople && people.every(one => mayInvite(ctx, one));
  if (!isAllowed) fail('DM_GROUP_INVALID', '23514');
  const { id } = db(group_conversations).insert({ name: requireName(name) });
  for (const [place, user_id] of [me, ...people].entries())
    db(group_conversation_members).insert({ group_id: id, user_id, place, is_admin: user_id === me });
  return { id };
}

const changes: Record<string, GroupChange> = {
  send: sendToGroup,
  voice: sendToGroup,
  startCall: startGroupCall,
  leaveCall: leaveGroupCall,
  endCall: endGroupCallForAll,
  markRead: ({ db, me }, group_id, { messageId }) =>
    db(group_conversation_members).update(
      { group_id, user_id: me },
      { last_read_at: currentTime(), last_read_message_id: String(messageId) },
    ),
  mute: ({ db, me }, group_id, { muted }) =>
    db(group_conversation_members).update({ group_id, user_id: me }, { muted_until: muted ? forever : null }),
  add: forAdmins((ctx, group_id, { memberId }) => {
    const members = ctx.db(group_conversation_members).where({ group_id });
    const user_id = String(memberId);
    if (members.some(member => member.user_id === user_id)) return;
    if (members.length >= mostPeople || !mayInvite(ctx, user_id)) fail('DM_GROUP_INVALID', '23514');
    const place = Math.max(...members.map(member => member.place)) + 1;
    ctx.db(group_conversation_members).insert({ group_id, user_id, place });
  }),
  promote: forAdmins(({ db }, group_id, { memberId }) =>
    db(group_conversation_members).update({ group_id, user_id: String(memberId) }, { is_admin: true }),
  ),
  remove: forAdmins((ctx, group_id, { memberId }) => {
    excludeFromGroupCall(ctx, group_id, String(memberId));
    ctx.db(group_conversation_members).delete({ group_id, user_id: String(memberId) });
  }),
  photo: forAdmins(({ db, me, storage }, group_id, { path }) => {
    const isOwn = typeof path === 'string' && path.startsWith(`${group_id}/${me}/`);
    if (path !== null && !(isOwn && storage.has(groupMediaBucket, path))) fail('DM_GROUP_INVALID', '23514');
    db(group_conversations).update({ id: group_id }, { photo_path: path === null ? null : String(path) });
  }),
  leave(ctx, group_id) {
    const { db, me } = ctx;
    excludeFromGroupCall(ctx, group_id, me);
    db(group_conversation_members).delete({ group_id, user_id: me });
    const [oldest, ...others] = db(group_conversation_members)
      .where({ group_id })
      .sort((one, other) => one.place - other.place);
    if (!oldest) db(group_conversations).delete({ id: group_id });
    else if (![oldest, ...others].some(({ is_admin }) => is_admin))
      db(group_conversation_members).update({ group_id, user_id: oldest.user_id }, { is_admin: true });
  },
};

function forAdmins(change: GroupChange): GroupChange {
  return (ctx, group_id, details) => {
    const isAdmin = ctx.db(group_conversation_members).has({ group_id, user_id: ctx.me, is_admin: true });
    return isAdmin ? change(ctx, group_id, details) : fail('DM_GROUP_FORBIDDEN', '42501');
  };
}
