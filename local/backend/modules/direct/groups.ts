import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { bool, currentTime, fail, id, json, now, table, text, time, uuid } from '../../core/schema.ts';
import { profiles } from '../people/profiles.ts';
import { areFriends } from '../people/relations.ts';

/* Pages reach these only through the two procedures below. */

export const group_conversations = table({ id, name: text, created_at: now, updated_at: now });
export const group_conversation_members = table({
  group_id: uuid.pk.refs('group_conversations', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  is_admin: bool.default(false),
  last_read_at: time.null,
  last_read_message_id: uuid.null,
});
export const group_messages = table(
  {
    id,
    group_id: uuid.refs('group_conversations', 'cascade'),
    author_id: uuid.refs('profiles', 'cascade'),
    body: text,
    attachments: json<object[]>().default(() => []),
    request_id: uuid,
    created_at: now,
  },
  { unique: [['author_id', 'request_id']] },
);

const mostPeople = 50;
const request = { operation: text, group_id: uuid.null };
type Request = { operation: string; group_id: string | null };

export const read_group_dm_workspace_v1 = rpc(request, (ctx, args) => {
  if (args.operation === 'list') return listGroups(ctx);
  return args.operation === 'read' ? readGroup(ctx, requireGroup(ctx, args)) : fail('DM_GROUP_OPERATION_UNKNOWN');
});

export const group_dm_v1 = rpc(
  { ...request, payload: json<Record<string, unknown>>().default(() => ({})) },
  (ctx, { payload, ...args }) => {
    if (args.operation === 'availability') return { enabled: true };
    if (args.operation === 'create') return createGroup(ctx, payload);
    const group_id = requireGroup(ctx, args);
    if (args.operation === 'send') return send(ctx, group_id, payload);
    if (args.operation !== 'markRead') return fail('DM_GROUP_OPERATION_UNKNOWN');
    const read = { last_read_at: currentTime(), last_read_message_id: String(payload.messageId) };
    return ctx.db(group_conversation_members).update({ group_id, user_id: ctx.me }, read).length > 0;
  },
);

function requireGroup({ db, me }: Ctx, { group_id }: Request): string {
  const isMember = group_id !== null && db(group_conversation_members).has({ group_id, user_id: me });
  return isMember ? group_id : fail('DM_GROUP_FORBIDDEN', '42501');
}

function createGroup({ db, me }: Ctx, { name, invitees }: Record<string, unknown>) {
  const people = Array.isArray(invitees) ? [...new Set(invitees.map(String))] : [];
  const isAllowed = people.length > 0 && people.length < mostPeople && people.every(one => areFriends(db, me, one));
  if (!isAllowed || !String(name).trim()) fail('DM_GROUP_INVALID', '23514');
  const group = db(group_conversations).insert({ name: String(name).trim() });
  for (const user_id of [me, ...people]) {
    db(group_conversation_members).insert({ group_id: group.id, user_id, is_admin: user_id === me });
  }
  return group;
}

function send({ db, me: author_id }: Ctx, group_id: string, payload: Record<string, unknown>) {
  const request_id = String(payload.requestId);
  const sent = db(group_messages).find({ author_id, request_id });
  if (sent) return sent;
  const attachments = Array.isArray(payload.attachments) ? payload.attachments : [];
  const message = db(group_messages).insert({
    group_id,
    author_id,
    request_id,
    body: String(payload.body),
    attachments,
  });
  db(group_conversations).update({ id: group_id }, { updated_at: message.created_at });
  return message;
}

const newest = (db: Database, group_id: string, limit: number) =>
  db(group_messages).page({ group_id }, { orderBy: 'created_at', descending: true, limit });

function membersOf(db: Database, group_id: string) {
  return db(group_conversation_members)
    .where({ group_id })
    .map(({ user_id, is_admin }) => {
      const profile = db(profiles).get(user_id);
      return {
        id: user_id,
        name: profile?.display_name ?? '',
        avatarUrl: profile?.avatar_url ?? null,
        admin: is_admin,
      };
    });
}

function listGroups({ db, me }: Ctx) {
  return db(group_conversation_members)
    .where({ user_id: me })
    .flatMap(({ group_id, last_read_at }) => {
      const group = db(group_conversations).get(group_id);
      const messages = newest(db, group_id, 100);
      const [last] = messages;
      const unread = messages.filter(one => one.author_id !== me && one.created_at > (last_read_at ?? ''));
      const lastMessage = last && {
        kind: last.body ? 'text' : 'attachment',
        preview: last.body,
        authorName: db(profiles).get(last.author_id)?.display_name ?? null,
        createdAt: last.created_at,
      };
      const memberPreview = membersOf(db, group_id).slice(0, 3);
      return group ? [{ ...group, unreadCount: unread.length, memberPreview, lastMessage: lastMessage ?? null }] : [];
    })
    .sort((one, other) => (one.updated_at < other.updated_at ? 1 : -1));
}

function readGroup({ db, me }: Ctx, group_id: string) {
  const own = db(group_conversation_members).find({ group_id, user_id: me });
  return {
    ...db(group_conversations).get(group_id),
    admin: own?.is_admin ?? false,
    members: membersOf(db, group_id),
    messages: newest(db, group_id, 100).reverse(),
    lastReadMessageId: own?.last_read_message_id ?? null,
    activeCall: null,
  };
}
