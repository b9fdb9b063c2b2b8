/*
 * Keeps the calls between the two people of a direct conversation, from the first ring to the end.
 * start_direct_call writes the call, a participant row for each of the two and an invitation;
 * respond_direct_call makes it active or declined, and close writes every end. No timer ends the
 * ringing: settle does it when a call is next read through requireCall, liveCallsOf or the list,
 * so reading can write and notify. A timer closes only active calls whose room stays empty. At the
 * bottom the module registers who gets into the media room of a call.
 */
import type { Database } from '../../core/database.ts';
import { type Ctx, every, rpc } from '../../core/module.ts';
import {
  bool,
  type Caller,
  currentTime,
  fail,
  id,
  int,
  json,
  now,
  oneOf,
  Refusal,
  type Row,
  table,
  text,
  time,
  uuid,
} from '../../core/schema.ts';
import { direct_conversation_participants, direct_conversations, takesPart } from '../direct/conversations.ts';
import { notify } from '../notifications/notifications.ts';
import { profile_media } from '../people/media.ts';
import { profiles } from '../people/profiles.ts';
import { areApart } from '../people/relations.ts';
import { grantRoom } from './credentials.ts';
import { isInGroupCall } from './groupCalls.ts';

const statuses = oneOf('ringing', 'active', 'declined', 'canceled', 'missed', 'busy', 'failed', 'completed');

/** Only the two of the conversation ever hear of a call. */
export const dm_calls = table(
  {
    id,
    conversation_id: uuid.refs('direct_conversations', 'cascade'),
    created_by: uuid.refs('profiles', 'cascade'),
    invitee_id: uuid.refs('profiles', 'cascade'),
    call_type: oneOf('voice', 'video'),
    status: statuses.default('ringing'),
    started_at: now,
    expires_at: time,
    connected_at: time.null,
    ended_at: time.null,
    duration_seconds: int.default(0),
    /** Since when nobody is in its room. */
    emptied_at: time.null,
    screen_share_used: bool.default(false),
    created_at: now,
    updated_at: now,
  },
  { read: (call, who, db) => takesPart(db, call.conversation_id, who.uid) },
);
type Call = Row<typeof dm_calls>;

const isOfCaller = ({ call_id }: { call_id: string }, { uid }: Caller, db: Database): boolean =>
  takesPart(db, db(dm_calls).need(call_id).conversation_id, uid);

export const dm_call_participants = table(
  {
    call_id: uuid.pk.refs('dm_calls', 'cascade'),
    user_id: uuid.pk.refs('profiles', 'cascade'),
    joined_at: time.null,
    left_at: time.null,
    microphone_enabled: bool.default(true),
    camera_enabled: bool.default(false),
    screen_share_enabled: bool.default(false),
    final_status: text.default('invited'),
    reconnect_count: int.default(0),
    hidden_at: time.null,
    /** When they looked after a call that they had missed. */
    read_at: time.null,
  },
  { read: isOfCaller },
);

/** What is asked of whoever is rung. */
export const dm_call_invitations = table(
  { call_id: uuid.pk.refs('dm_calls', 'cascade'), invitee_id: uuid, status: statuses.default('ringing') },
  { read: isOfCaller },
);

/** What became of a call on the way, for whoever has to find out why somebody wasn't heard. */
export const dm_call_events = table(
  {
    id,
    call_id: uuid.refs('dm_calls', 'cascade'),
    actor_id: uuid.null,
    event_type: text,
    metadata: json<Readonly<Record<string, unknown>>>(),
    created_at: now,
  },
  { read: isOfCaller },
);

const ringingMs = 30_000;
/** An outage may have thrown out both. */
const loneMs = 120_000;
/** Pages know no more of it than how it begins, and what a call's record says. */
export const roomOfDirectCall = ({ conversation_id, id }: Pick<Call, 'conversation_id' | 'id'>): string =>
  `direct-call:${conversation_id}:${id}`;
const isLive = ({ status }: Call) => status === 'ringing' || status === 'active';

/** A status that ends a call never changes again. */
function close(db: Database, call: Call, status: Call['status']): Call {
  // Closing a second time writes nothing and notifies nobody. It judges the row that it is given,
  // so that row has to be fresh.
  if (!isLive(call)) return call;
  const ended_at = currentTime();
  // A call that was never answered has no connected_at and lasts 0. One that ends 90_600 ms after
  // the answer gets 91 seconds.
  const length = call.connected_at ? Date.parse(ended_at) - Date.parse(call.connected_at) : 0;
  const duration_seconds = Math.round(length / 1_000);
  // Also of a call that was given up before they could answer.
  if (status === 'missed' || status === 'canceled') tellOfMissed(db, call);
  db(direct_conversations).update({ id: call.conversation_id }, { updated_at: ended_at });
  // Touches only an invitation that still rings. An accepted one stands at 'active' by now and
  // keeps that after the end.
  db(dm_call_invitations).update({ call_id: call.id, status: 'ringing' }, { status });
  return db(dm_calls).update({ id: call.id }, { status, ended_at, duration_seconds, updated_at: ended_at })[0]!;
}

function tellOfMissed(db: Database, { id, conversation_id, created_by, invitee_id, call_type }: Call): void {
  const caller = db(profiles).need(created_by).display_name;
  const preview = call_type === 'video' ? 'Missed video call' : 'Missed voice call';
  notify(db, {
    recipient_id: invitee_id,
    actor_id: created_by,
    notification_type: 'missed_call',
    category: 'dm',
    title: caller,
    preview,
    context_kind: 'dm',
    context_label: 'Corvela',
    deep_link: `zuvan://dm/${conversation_id}`,
    source_event_id: `call:${id}`,
    resource_id: conversation_id,
    safe_metadata: { actor_display_name: caller, actor_user_id: created_by, message_preview: preview, conversation_id },
  });
}

/** Nobody rings for ever, however the one who called has gone. */
const settle = (db: Database, call: Call): Call =>
  call.status === 'ringing' && call.expires_at < currentTime() ? close(db, call, 'missed') : call;

/**
 * Reading has an effect here: calls that have rung out are closed as missed and then drop out of
 * the result. start_direct_call depends on it, or an old unanswered call would keep both people
 * busy.
 */
export function liveCallsOf(db: Database, user: string): Call[] {
  const own = [...db(dm_calls).where({ created_by: user }), ...db(dm_calls).where({ invitee_id: user })];
  return own.map(call => settle(db, call)).filter(isLive);
}

/**
 * Gives the same refusal for a call that doesn't exist and for one between others. What it returns
 * has been settled, so 'ringing' means that there is still time to answer.
 */
function requireCall({ db, me }: Pick<Ctx, 'db'> & { me: string }, call_id: string): Call {
  const call = db(dm_calls).get(call_id);
  return call && [call.created_by, call.invitee_id].includes(me)
    ? settle(db, call)
    : fail('DM_CALL_FORBIDDEN', '42501');
}

function describe({ db, me }: Pick<Ctx, 'db' | 'me'>, call: Call) {
  const people = db(dm_call_participants).where({ call_id: call.id });
  // For the caller nothing counts as missed. A canceled call does for the other side, as they
  // never got to answer.
  const isMissed = call.created_by !== me && (call.status === 'missed' || call.status === 'canceled');
  const unread = isMissed && people.some(({ user_id, read_at }) => user_id === me && !read_at);
  // Worked out from the call, not read from dm_call_invitations: 'active' and 'completed' become
  // 'accepted', and the rest passes through, so a call that failed after it was answered shows
  // 'failed'. Both participants get the same value.
  const invitation_status = call.status === 'active' || call.status === 'completed' ? 'accepted' : call.status;
  const participants = people.map(person => {
    const { display_name, username, avatar_url } = db(profiles).need(person.user_id);
    return { ...person, display_name, username, avatar_url, invitation_status };
  });
  const invitation = {
    id: call.id,
    inviter_id: call.created_by,
    invitee_id: call.invitee_id,
    status: invitation_status,
    expires_at: call.expires_at,
  };

  const events = db(dm_call_events).where({ call_id: call.id });
  return { ...call, livekit_room_name: roomOfDirectCall(call), participants, events, invitation, unread };
}

/**
 * Newest first, without those that the person has hidden; null asks for all conversations. The
 * limit cuts before settle runs, so of the calls that have rung out only those returned are
 * closed.
 */
export const list_direct_calls = rpc(
  { target_conversation_id: uuid.null, result_limit: int },
  ({ db, me }, { target_conversation_id, result_limit }) =>
    [...db(dm_calls).where({ created_by: me }), ...db(dm_calls).where({ invitee_id: me })]
      .filter(call => target_conversation_id === null || call.conversation_id === target_conversation_id)
      .filter(call => !db(dm_call_participants).find({ call_id: call.id, user_id: me })?.hidden_at)
      .sort((one, other) => other.created_at.localeCompare(one.created_at))
      .slice(0, result_limit)
      .map(call => describe({ db, me }, settle(db, call))),
);

export const get_direct_call = rpc({ target_call_id: uuid }, (ctx, { target_call_id }) =>
  describe(ctx, requireCall(ctx, target_call_id)),
);

export const get_current_active_direct_call = rpc({}, ({ db, me }) => {
  const [call] = liveCallsOf(db, me);
  return call ? describe({ db, me }, call) : null;
});

export const start_direct_call = rpc(
  { target_conversation_id: uuid, target_user_id: uuid, target_call_type: oneOf('voice', 'video') },
  (
    { db, me },
    { target_conversation_id: conversation_id, target_user_id: invitee_id, target_call_type: call_type },
  ) => {
    const both = db(direct_conversation_participants).where({ conversation_id });
    if (!both.some(({ user_id }) => user_id === me)) fail('DM_CALL_FORBIDDEN', '42501');
    if (invitee_id === me || !both.some(({ user_id }) => user_id === invitee_id)) fail('DM_CALL_TARGET_INVALID');
    // Who has only knocked, or was knocked at, isn't rung.
    if (both.some(({ acceptance_state }) => acceptance_state !== 'accepted')) fail('DM_CALL_FORBIDDEN', '42501');
    if (areApart(db, me, invitee_id)) fail('DM_CALL_BLOCKED', '42501');
    // Both sides count, and calls that have rung out are closed first. A call between these two is
    // listed twice, which doesn't matter, as only its presence is asked for.
    const live = [...liveCallsOf(db, me), ...liveCallsOf(db, invitee_id)];
    // Has to come before the next check, which would otherwise report the same call as
    // DM_CALL_BUSY.
    if (live.some(call => call.conversation_id === conversation_id)) fail('DM_CALL_ALREADY_ACTIVE');
    if (live.length || isInGroupCall(db, me) || isInGroupCall(db, invitee_id)) fail('DM_CALL_BUSY');
    // A call started at 12:00:00.000 gets 12:00:30.000. settle compares this as text with
    // currentTime(), so both have to keep the same ISO form.
    const expires_at = new Date(Date.now() + ringingMs).toISOString();
    const call = db(dm_calls).insert({ conversation_id, created_by: me, invitee_id, call_type, expires_at });
    // Both rows have to exist from the start: update_direct_call_participant takes its own for
    // granted, and marking as read or hiding only updates.
    for (const user_id of [me, invitee_id]) db(dm_call_participants).insert({ call_id: call.id, user_id });
    db(dm_call_invitations).insert({ call_id: call.id, invitee_id });
    return describe({ db, me }, call);
  },
);

export const respond_direct_call = rpc(
  { target_call_id: uuid, target_response: oneOf('accepted', 'declined') },
  (ctx, { target_call_id, target_response }) => {
    const { db, me } = ctx;
    // An answer that comes after the 30 seconds finds the call 'missed' already and is refused
    // below.
    const call = requireCall(ctx, target_call_id);
    // Accepting an active call, or declining a declined one, is a repeat and gets the call back
    // unchanged, with its first connected_at. Declining an active call is neither a repeat nor an
    // answer to ringing, so it is refused.
    const isRepeated = call.status === (target_response === 'accepted' ? 'active' : 'declined');
    if (call.invitee_id !== me || !(isRepeated || call.status === 'ringing')) fail('DM_CALL_INVITATION_FORBIDDEN');
    if (isRepeated) return describe(ctx, call);
    if (target_response === 'declined') return describe(ctx, close(db, call, 'declined'));
    const connected_at = currentTime();
    const changes = { status: 'active', connected_at, updated_at: connected_at } as const;
    db(dm_call_invitations).update({ call_id: call.id }, { status: 'active' });
    return describe(ctx, db(dm_calls).update({ id: call.id }, changes)[0]!);
  },
);

const flag = bool.null;
/** How far somebody is, and what they send. Nothing of that changes after the end. */
export const update_direct_call_participant = rpc(
  {
    target_call_id: uuid,
    target_state: oneOf('connecting', 'connected', 'reconnecting', 'disconnected', 'left'),
    target_microphone_enabled: flag,
    target_camera_enabled: flag,
    target_screen_share_enabled: flag,
  },
  (ctx, { target_call_id: call_id, target_state: final_status, ...sent }) => {
    const { db, me } = ctx;
    const call = requireCall(ctx, call_id);
    const own = db(dm_call_participants).find({ call_id, user_id: me })!;
    if (!isLive(call)) return describe(ctx, call);
    // joined_at keeps the first time they were connected. left_at is cleared by every other state,
    // so whoever comes back no longer counts as gone. 'left' doesn't end the call: that takes
    // finish_direct_call or a room that stays empty.
    const times = {
      joined_at: own.joined_at ?? (final_status === 'connected' ? currentTime() : null),
      left_at: final_status === 'left' ? currentTime() : null,
    };
    const flags = {
      microphone_enabled: sent.target_microphone_enabled ?? own.microphone_enabled,
      camera_enabled: sent.target_camera_enabled ?? own.camera_enabled,
      screen_share_enabled: sent.target_screen_share_enabled ?? own.screen_share_enabled,
    };
    // Counts losses, not reports: connected, reconnecting, reconnecting, connected, reconnecting
    // adds 2.
    const isNewLoss = final_status === 'reconnecting' && own.final_status !== 'reconnecting';
    const reconnect_count = own.reconnect_count + Number(isNewLoss);
    db(dm_call_participants).update({ call_id, user_id: me }, { final_status, reconnect_count, ...times, ...flags });
    // Only ever set to true, so it still tells of sharing that has stopped.
    if (flags.screen_share_enabled) db(dm_calls).update({ id: call_id }, { screen_share_used: true });
    return describe(ctx, db(dm_calls).need(call_id));
  },
);

/** Whoever called ends it while it rings, either of them afterwards. Everything else changes nothing. */
export const finish_direct_call = rpc({ target_call_id: uuid, target_status: statuses }, (ctx, args) => {
  const call = requireCall(ctx, args.target_call_id);
  // While it rings, 'canceled' or 'missed' from the one who is rung does nothing; they decline
  // through respond_direct_call. A 'completed' for a call that is already over gets through here,
  // but close returns that call as it is.
  const mayEnd =
    call.status === 'ringing'
      ? call.created_by === ctx.me && ['canceled', 'missed'].includes(args.target_status)
      : ['completed', 'failed'].includes(args.target_status);
  if (!mayEnd) return describe(ctx, call);
  return describe(ctx, close(ctx.db, call, args.target_status));
});

export const record_direct_call_quality = rpc(
  {
    target_call_id: uuid,
    target_quality: text,
    target_reconnect_count: int,
    target_ping_ms: int.null,
    target_jitter_ms: int.null,
    target_packet_loss_percent: int.null,
    target_upload_bitrate_kbps: int.null,
    target_download_bitrate_kbps: int.null,
    target_audio_codec: text.null,
    target_video_codec: text.null,
    target_connection_type: text.null,
    target_livekit_region: text.null,
  },
  (ctx, { target_call_id, ...measured }) => note(ctx, target_call_id, 'quality', measured),
);

/**
 * Only kind and type are stored; the hash and the label of the device are accepted and dropped.
 */
export const record_direct_call_device_event = rpc(
  {
    target_call_id: uuid,
    target_device_kind: text,
    target_event_type: text,
    target_device_id_hash: text.null,
    target_device_label: text.null,
  },
  (ctx, { target_call_id, target_device_kind: device, target_event_type: event }) =>
    note(ctx, target_call_id, 'device', { device, event }),
);

/**
 * Works after the end of a call too, since requireCall asks who somebody is, not how the call
 * stands. Both of the two see the entry, as describe returns all events of the call.
 */
function note(ctx: Ctx & { me: string }, call_id: string, event_type: string, metadata: Record<string, unknown>): true {
  requireCall(ctx, call_id);
  ctx.db(dm_call_events).insert({ call_id, actor_id: ctx.me, event_type, metadata });
  return true;
}

export const mark_direct_call_read = rpc({ target_call_id: uuid }, (ctx, { target_call_id: call_id }) => {
  requireCall(ctx, call_id);
  return ctx.db(dm_call_participants).update({ call_id, user_id: ctx.me }, { read_at: currentTime() }).length > 0;
});

/**
 * Takes the call out of this person's list_direct_calls. The other one still sees it, and
 * get_direct_call finds it as before.
 */
export const hide_direct_call = rpc({ target_call_id: uuid }, (ctx, { target_call_id: call_id }) => {
  requireCall(ctx, call_id);
  const hidden_at = currentTime();
  return ctx.db(dm_call_participants).update({ call_id, user_id: ctx.me }, { hidden_at }).length > 0;
});

/** Who rings, for the card that shows it. */
export const resolve_incoming_call_caller_profile = rpc({ target_call_id: uuid }, (ctx, { target_call_id }) => {
  const { created_by: user_id } = requireCall(ctx, target_call_id);
  const { display_name, username, avatar_url } = ctx.db(profiles).need(user_id);
  const picture = ctx.db(profile_media).find({ user_id, kind: 'avatar' });
  const avatar = { avatar_path: picture?.path ?? null, avatar_updated_at: picture?.updated_at ?? null, avatar_url };
  return [{ user_id, display_name, username, ...avatar }];
});

/** After a crash nobody else would end it, and both would stay busy. */
export const endDesertedCalls = every(5_000, ({ db, mediaServer }) => {
  for (const call of db(dm_calls).where({ status: 'active' })) {
    // Without a media server no guests are known, and each active call counts as empty.
    const isEmpty = !mediaServer?.listGuests(roomOfDirectCall(call)).length;
    // The first pass that finds the room empty notes the time, and one that finds somebody clears
    // it. With the room empty since 12:00:00, the first pass after 12:02:00 closes the call. If
    // somebody came back in between, the next emptiness gets its own two minutes.
    if (!isEmpty && call.emptied_at) db(dm_calls).update({ id: call.id }, { emptied_at: null });
    else if (isEmpty && !call.emptied_at) db(dm_calls).update({ id: call.id }, { emptied_at: currentTime() });
    else if (isEmpty && Date.parse(call.emptied_at!) < Date.now() - loneMs) close(db, call, 'completed');
  }
});

grantRoom('callId', ({ db, me }, { callId }) => {
  const call = typeof callId === 'string' ? db(dm_calls).get(callId) : undefined;
  // The caller may wait in the room while it rings; the other one gets in only after accepting.
  // After the end neither does, and an unknown id is refused alike.
  const mayEnter =
    call && isLive(call) && (call.created_by === me || (call.invitee_id === me && call.status === 'active'));
  if (!call || !mayEnter) throw new Refusal(403, 'DM_CALL_FORBIDDEN', 'This person is not in the call.');
  return { room: roomOfDirectCall(call), sources: ['microphone', 'camera', 'screen_share', 'screen_share_audio'] };
});
