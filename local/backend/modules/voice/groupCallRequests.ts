/*
 * Carries out what people do with the call of a group: start it, join, leave, end it for all, or
 * drop out along with the group. Apart from ending it for all, each step goes through
 * moveInGroupCall, which sets the person's place and ends the call once nobody is inside. The
 * grant at the bottom opens the media room, and asking for it counts as joining.
 */
import type { Ctx } from '../../core/module.ts';
import { currentTime, fail, Refusal, type Row } from '../../core/schema.ts';
import { group_conversation_members, isInGroup } from '../direct/groups.ts';
import { areApart } from '../people/relations.ts';
import { grantRoom } from './credentials.ts';
import { liveCallsOf } from './directCalls.ts';
import {
  endGroupCall,
  findGroupCall,
  group_call_members,
  group_calls,
  moveInGroupCall,
  roomOfGroupCall,
  tellOfMissedGroupCall,
} from './groupCalls.ts';
import { isBusy } from './isBusy.ts';

type Details = Record<string, unknown>;

/** Two who call at the same moment meet in one call. Whom somebody talks with already hears of it from them. */
export function startGroupCall({ db, me }: Ctx, group_id: string, { mode }: Details): void {
  const running = findGroupCall(db, group_id);
  // A call that is running keeps its mode, whatever is asked for now. For a new one everything but
  // 'video' means voice.
  const call =
    running ?? db(group_calls).insert({ group_id, started_by: me, mode: mode === 'video' ? 'video' : 'voice' });
  const talk = liveCallsOf(db, me).find(({ status }) => status === 'active');
  const partner = talk && (talk.created_by === me ? talk.invitee_id : talk.created_by);
  // With a call running the list is empty, so joining it rings nobody again.
  for (const { user_id, muted_until } of running ? [] : db(group_conversation_members).where({ group_id })) {
    if (user_id === me) continue;
    const isMuted = muted_until !== null && muted_until > currentTime();
    const wantsNone = user_id === partner || isMuted || areApart(db, me, user_id);
    // Whoever isn't rung gets a row too. Word of a missed call goes to those who are merely busy,
    // not to the muted, the partner or those kept apart.
    const state = wantsNone || isBusy(db, user_id) ? 'outside' : 'ringing';
    db(group_call_members).insert({ call_id: call.id, user_id, state });
    if (state === 'outside' && !wantsNone) tellOfMissedGroupCall(db, call, user_id);
  }
  moveInGroupCall(db, call, me, 'inside');
}

function requireCall({ db }: Ctx, group_id: string, { callId }: Details) {
  const call = findGroupCall(db, group_id);
  // The callId of an earlier call is refused, so it can't end a newer one of the same group.
  return call?.id === callId && call ? call : fail('DM_GROUP_CALL_OVER');
}

/** Also for whoever is only rung, and doesn't want to come. What is over already has been left. */
export function leaveGroupCall({ db, me }: Ctx, group_id: string, { callId }: Details): void {
  const call = findGroupCall(db, group_id);
  if (!call || call.id !== callId) return;
  // moveInGroupCall keeps an answer that it finds but sets none for 'outside'. Without this,
  // whoever declined would later see the call listed as missed.
  db(group_call_members).update({ call_id: call.id, user_id: me }, { has_answered: true });
  moveInGroupCall(db, call, me, 'outside');
}

export function endGroupCallForAll(ctx: Ctx, group_id: string, details: Details): void {
  const call = requireCall(ctx, group_id, details);
  if (call.started_by !== ctx.me) fail('DM_GROUP_FORBIDDEN', '42501');
  endGroupCall(ctx.db, call);
}

/** Whoever is no longer in the group hears nothing more of what it says. */
export function excludeFromGroupCall({ db, mediaServer }: Ctx, group_id: string, user_id: string): void {
  const call = findGroupCall(db, group_id);
  if (!call) return;
  moveInGroupCall(db, call, user_id, 'outside');
  // The row alone doesn't take anybody out of the room.
  mediaServer?.removeGuest(roomOfGroupCall(call), user_id);
}

/** Whoever asks for the way in has joined the call. */
export function joinGroupCall({ db, me }: Pick<Ctx, 'db' | 'me'>, callId: unknown): Row<typeof group_calls> {
  const call = typeof callId === 'string' ? db(group_calls).get(callId) : undefined;
  if (!call || !isInGroup(db, call.group_id, me)) {
    throw new Refusal(403, 'DM_GROUP_CALL_UNAVAILABLE', 'This person is not in the group of the call.');
  }
  if (call.ended_at) throw new Refusal(409, 'DM_GROUP_CALL_OVER', 'This call is over.');
  moveInGroupCall(db, call, me, 'inside');
  return call;
}

grantRoom('groupCallId', (ctx, { groupCallId }) => {
  const call = joinGroupCall(ctx, groupCallId);
  return { room: roomOfGroupCall(call), sources: ['microphone', 'camera', 'screen_share', 'screen_share_audio'] };
});
