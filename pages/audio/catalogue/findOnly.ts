import type { LogSentence, ServiceResult } from '#core/values/serviceResult.ts';

/**
 * The one that was asked for. Only an answer without it says that it isn't there, or not for this person: what couldn't
 * be read may well be.
 */
export function findOnly<Item>(answer: ServiceResult<readonly Item[]>, message: LogSentence): ServiceResult<Item> {
  if (!answer.ok) return answer;
  const [item] = answer.data;
  return item ? { ok: true, data: item } : { ok: false, error: { code: 'AUDIO_NOT_FOUND', status: 404, message } };
}
