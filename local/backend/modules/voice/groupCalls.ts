import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { every } from '../../core/module.ts';
import { bool, currentTime, id, now, oneOf, type Row, table, time, uuid } from '../../core/schema.ts';
import { group_conversations, isInGroup } from '../direct/groups.ts';
import { notify } from '../notifications/notifications.ts';
import { nameOf, profiles } from '../people/profiles.ts';

/**
 * A call in a group. It goes on for as long as somebody is in it.
 * Without it a group is not rung: its members only see that somebody is there.
 */
export const group_calls = beyond(
  table(
    {
      id,
      group_id: uuid.refs('group_conversations', 'cascade'),
      started_by: uuid.refs('profiles', 'cascade'),
      mode: oneOf('voice', 'video'),
      started_at: now,
      ended_at: time.null,
      /** Changes with whatever becomes of its people too: that is how the group hears of it. */
      updated_at: now,
    },
    { read: (call, who, db) => isInGroup(db, call.group_id, who.uid) },
  ),
);
type GroupCall = Row<typeof group_calls>;

export const group_call_members = table({
  call_id: uuid.pk.refs('group_calls', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  state: oneOf('ringing', 'inside', 'outside'),
  /** They came, or didn't want to. */
  has_answered: bool.default(false),
  /** Since when the media server no longer knows somebody who should be there. */
  missing_since: time.null,
});

const ringingMs = 30_000;
/** A crash or a lost connection leaves people so much time to come back. */
const absenceMs = 120_000;

export const roomOfGroupCall = ({ id }: Pick<GroupCall, 'id'>): string => `zuvan:group-call:${id}`;

export const findGroupCall = (db: Database, group_id: string): GroupCall | undefined =>
  db(group_calls).find({ group_id, ended_at: null });

/** Whoever is in such a call, or rung by one, is rung by nobody else. Not everybody says that they leave. */
export const isInGroupCall = (db: Database, user_id: string): boolean =>
  db(group_call_members).has(one => one.user_id === user_id && one.state !== 'outside' && !one.missing_since);

/** Whoever leaves last ends the call, and with it the ringing. */
export function moveInGroupCall(
  db: Database,
  call: GroupCall,
  user_id: string,
  state: Row<typeof group_call_members>['state'],
): void {
  const place = { call_id: call.id, user_id };
  const has_answered = state === 'inside' || db(group_call_members).has({ ...place, has_answered: true });
  db(group_call_members).upsert({ ...place, state, has_answered, missing_since: null });
  if (db(group_call_members).has({ call_id: call.id, state: 'inside' })) {
    db(group_calls).update({ id: call.id }, { updated_at: currentTime() });
  } else endGroupCall(db, call);
}

export function endGroupCall(db: Database, call: GroupCall): void {
  const { id } = call;
  const ended_at = currentTime();
  for (const { user_id } of db(group_call_members).where({ call_id: id, state: 'ringing' })) {
    tellOfMissedGroupCall(db, call, user_id);
  }
  db(group_call_members).update({ call_id: id }, { state: 'outside' });
  db(group_calls).update({ id }, { ended_at, updated_at: ended_at });
}

/** The call that goes on in a group, as its people see it. */
export function describeGroupCall(db: Database, group_id: string, me: string) {
  const call = findGroupCall(db, group_id);
  if (!call) return null;
  const people = db(group_call_members).where({ call_id: call.id });
  const listIds = (state: 'ringing' | 'inside') =>
    people.filter(person => person.state === state).map(({ user_id }) => user_id);
  return {
    id: call.id,
    mode: call.mode,
    owner: call.started_by === me,
    ...beyond({
      startedAt: call.started_at,
      startedBy: personOf(db, call.started_by),
      people: listIds('inside').map(user => personOf(db, user)),
      ringing: listIds('ringing'),
    }),
  };
}

function personOf(db: Database, user_id: string) {
  const { id, display_name: name, avatar_url: avatarUrl } = db(profiles).need(user_id);
  return { id, name, avatarUrl };
}

const shownCalls = 50;

/** The latest ones that are over, the oldest first. */
export function listPastGroupCalls(db: Database, group_id: string, me: string, limit = shownCalls) {
  const filter = (call: GroupCall) => call.ended_at !== null;
  return db(group_calls)
    .page({ group_id }, { orderBy: 'started_at', descending: true, limit, filter })
    .reverse()
    .map(({ id, mode, started_at: startedAt, ended_at: endedAt, started_by }) => ({
      id,
      mode,
      startedAt,
      endedAt,
      startedBy: personOf(db, started_by),
      isMissed: db(group_call_members).has({ call_id: id, user_id: me, has_answered: false }),
    }));
}

export function tellOfMissedGroupCall(db: Database, call: GroupCall, recipient_id: string): void {
  const { id, group_id, started_by, mode } = call;
  const title = db(group_conversations).need(group_id).name;
  const preview = mode === 'video' ? 'Missed video call' : 'Missed voice call';
  notify(db, {
    recipient_id,
    actor_id: started_by,
    notification_type: 'missed_call',
    category: 'dm',
    title,
    preview,
    context_kind: 'dm',
    context_label: nameOf(db, started_by),
    deep_link: `zuvan://dm/${group_id}`,
    source_event_id: `group-call:${id}`,
    resource_id: group_id,
    safe_metadata: {
      actor_display_name: title,
      actor_user_id: started_by,
      message_preview: preview,
      conversation_id: group_id,
    },
  });
}

/** Nobody rings for ever, and nobody counts as there who has gone without a word. */
export const followGroupCalls = every(1_000, ({ db, mediaServer }) => {
  const hasPassed = (since: string, wait: number) => Date.parse(since) + wait < Date.now();
  for (const call of db(group_calls).where({ ended_at: null })) {
    const guests = mediaServer?.listGuests(roomOfGroupCall(call)) ?? [];
    for (const { user_id, state, missing_since } of db(group_call_members).where({ call_id: call.id })) {
      if (state === 'ringing' && hasPassed(call.started_at, ringingMs)) {
        tellOfMissedGroupCall(db, call, user_id);
        moveInGroupCall(db, call, user_id, 'outside');
      }
      if (state !== 'inside') continue;
      const isThere = guests.some(({ identity }) => identity === user_id);
      if (missing_since && !isThere && hasPassed(missing_since, absenceMs)) {
        moveInGroupCall(db, call, user_id, 'outside');
      } else if (isThere === (missing_since !== null)) {
        const change = { missing_since: isThere ? null : currentTime() };
        db(group_call_members).update({ call_id: call.id, user_id }, change);
      }
    }
  }
});
