/*
 * Follows requests through `validateRequest` into `companionWindowKey`, and checks the sentence
 * for each kind of refusal.
 */
import { expect, test } from 'vitest';
import { companionWindowKey, validateRequest } from './companionRequest.ts';

const call = { conversationId: 'c1', callId: 'v1' };

// An unknown field is ignored, the text `true` doesn't count as screen sharing, so the voice
// request passes, and an empty channel leads to `home`.
test.each([
  [{ type: 'home', more: 1 }, 'companion:home'],
  [{ type: 'chat', conversationId: 'c1' }, 'companion:chat:c1'],
  [{ type: 'video', ...call, screenShare: true }, 'companion:video:v1'],
  [{ type: 'voice', ...call, screenShare: 'true' }, 'companion:voice:v1'],
  [{ type: 'community', communityId: 'x', channelId: '' }, 'companion:community:x:home'],
  [{ type: 'community', communityId: 'x', channelId: 'y' }, 'companion:community:x:y'],
])('%j opens %s', (request, key) => {
  expect(companionWindowKey(validateRequest(request))).toBe(key);
});

// `constructor` exists on every plain object by inheritance and still must not pass as a type. The
// home request fails for its malformed `callId`, although a home window needs none.
test.each([
  [[], 'Invalid Companion window request.'],
  [{ type: 'constructor' }, 'Unsupported Companion window type.'],
  [{ type: 'home', callId: 'a.b' }, 'Invalid Companion window identifier.'],
  [{ type: 'chat', conversationId: '' }, 'A conversation is required for Companion chat.'],
  [{ type: 'voice', conversationId: 'c1' }, 'A conversation and call are required for Companion calling.'],
  [{ type: 'voice', ...call, screenShare: true }, 'Screen sharing can only start from a video call.'],
  [{ type: 'community' }, 'A community is required for Companion community view.'],
])('%j fails', (request, sentence) => {
  expect(() => validateRequest(request)).toThrow(sentence);
});
