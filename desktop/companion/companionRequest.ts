/*
 * Checks a request for a companion window and derives the key that identifies the window.
 * `validateRequest` takes an unknown value and returns a new object with known fields only, or
 * throws. `companionWindowKey` does no checks of its own and relies on a request that has passed
 * them.
 */
import type { CompanionWindowRequest, CompanionWindowType } from '../contract/exchanges/companionExchanges.ts';
import { isRecord, isText } from '../contract/exchanges/reader.ts';
import { companionKinds } from './companionKinds.ts';

/**
 * Without a colon, so an identifier can't run into the next part of a window key.
 */
const identifier = /^[\w-]{1,160}$/;

/** Fails with a sentence for everything that no window can show. */
export function validateRequest(value: unknown): CompanionWindowRequest {
  if (!isRecord(value)) throw new Error('Invalid Companion window request.');
  const { type } = value;
  if (!isWindowType(type)) throw new Error('Unsupported Companion window type.');
  // All four are read before the type matters, so a malformed one fails the request even where the
  // type has no use for it.
  const conversationId = readIdentifier(value.conversationId);
  const callId = readIdentifier(value.callId);
  const communityId = readIdentifier(value.communityId);
  const channelId = readIdentifier(value.channelId);
  const screenShare = value.screenShare === true;

  if (type === 'chat' && !conversationId) throw new Error('A conversation is required for Companion chat.');
  if (type === 'notification' && !conversationId)
    throw new Error('A conversation is required for Companion notification.');
  if (['voice', 'video'].includes(type) && !(conversationId && callId))
    throw new Error('A conversation and call are required for Companion calling.');
  if (screenShare && type !== 'video') throw new Error('Screen sharing can only start from a video call.');
  if (type === 'community' && !communityId) throw new Error('A community is required for Companion community view.');
  // An absent value spreads nothing, so the result has no property for it rather than an undefined
  // one.
  return {
    type,
    ...(conversationId && { conversationId }),
    ...(callId && { callId }),
    ...(communityId && { communityId }),
    ...(channelId && { channelId }),
    ...(screenShare && { screenShare }),
  };
}

/**
 * Own keys only: a plain lookup would also find inherited names such as `constructor`.
 */
const isWindowType = (value: unknown): value is CompanionWindowType =>
  isText(value) && Object.hasOwn(companionKinds, value);

/** Nothing for an absent or empty one. */
export function readIdentifier(value: unknown): string | undefined {
  if (value === undefined || value === null || value === '') return undefined;
  if (!isText(value) || !identifier.test(value)) throw new Error('Invalid Companion window identifier.');
  return value;
}

/** One window is open for each key. */
export function companionWindowKey(request: CompanionWindowRequest): string {
  const { type, conversationId, callId, communityId, channelId = 'home' } = request;
  // Calls are told apart by call, chats and notifications by conversation. Types not listed, such
  // as `home` or `dock`, get no subject and so one key each: `companion:home`. Screen sharing
  // isn't part of the key, so a video call has the same one with and without it.
  const subject = {
    chat: conversationId,
    notification: conversationId,
    voice: callId,
    video: callId,
    community: `${communityId}:${channelId}`,
  }[type as string];
  return ['companion', type, ...(subject ? [subject] : [])].join(':');
}
