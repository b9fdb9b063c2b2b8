/*
 * Answers whether the person asking may ring another one. A request of kind 'direct' is held
 * against the call's own record; every other kind, a missing one too, goes by the voice channel
 * that it names. Both checks yield a plain boolean, which the endpoint turns into ok or a refusal.
 */
import { type Ctx, fn } from '../../core/module.ts';
import { Refusal } from '../../core/schema.ts';
import { areApart } from '../people/relations.ts';
import { dm_calls } from './directCalls.ts';
import { findBarrier, findVoiceChannel, roomOfChannel } from './voiceChannels.ts';

interface RingRequest {
  readonly [field: string]: unknown;
  readonly kind?: 'community' | 'direct';
  readonly targetUserId?: string;
}

function mayRingIntoRoom(ctx: Ctx, request: RingRequest, target: string): boolean {
  const { db, me, mediaServer } = ctx;
  const { channel } = findVoiceChannel(ctx, request);
  // every() holds for an empty list, so an empty room makes this true: whoever rings has to be
  // among the guests already.
  const isOutside = mediaServer?.listGuests(roomOfChannel(channel)).every(({ identity }) => identity !== me);
  return !isOutside && target !== me && !areApart(db, me, target) && !findBarrier(db, channel, target);
}

function mayRingForCall({ db, me }: Ctx, { callId, conversationId }: RingRequest, target: string): boolean {
  const call = typeof callId === 'string' ? db(dm_calls).get(callId) : undefined;
  const isOwn = call?.created_by === me && call.invitee_id === target;
  // Once the call was answered or has ended, this no longer lets it ring.
  return isOwn && call.conversation_id === conversationId && call.status === 'ringing';
}

/** Says whether somebody may ring somebody else. The ring itself passes between the two. */
export const voiceCallAuthorize = fn<RingRequest>('voice-call-authorize', (ctx, request) => {
  const { kind, targetUserId } = request;
  if (typeof targetUserId !== 'string') throw new Refusal(400, 'VALIDATION_ERROR', 'Somebody to ring is required.');
  const mayRing = kind === 'direct' ? mayRingForCall : mayRingIntoRoom;
  // One answer for all reasons: nobody learns by ringing that they were blocked.
  if (!mayRing(ctx, request, targetUserId))
    throw new Refusal(403, 'VOICE_CALL_FORBIDDEN', 'This person can’t be rung.');
  return { ok: true };
});
