/*
 * Sends one translation request to the backend function in the name of the given sign-in, and
 * turns its refusals into codes.
 */
import { callFunction } from '#core/backend/callFunction.ts';
import type { RequestIdentity } from '#core/backend/requestIdentity.ts';
import type { TranslationRequest } from '../contentTranslationService.ts';

/**
 * In milliseconds, and a little less than the 20 seconds the translation service grants the whole
 * round.
 */
const patience = 18_000;

/** Answers what the service said, or the code of its refusal. */
export async function askForTranslation(
  { client, accessToken }: RequestIdentity,
  { scope, sourceId, targetLanguage, expectedRevision }: TranslationRequest,
  signal: AbortSignal,
): Promise<{ readonly data: unknown } | { readonly code: string }> {
  // Sent in UTC: '2040-01-01T00:00:00+02:00' becomes '2039-12-31T22:00:00.000Z'. An unreadable
  // time would throw here, so requests are checked beforehand.
  const revision = expectedRevision && { expectedRevision: new Date(expectedRevision).toISOString() };
  const { reply, error } = await callFunction(
    client,
    'ai-translate',
    { scope, sourceId, targetLanguage, ...revision },
    { headers: { Authorization: `Bearer ${accessToken}` }, signal, timeout: patience },
  );
  if (!error) return { data: reply };
  // These statuses decide before the reply's own code is looked at.
  if (error.status === 404 || error.status === 503) return { code: 'TRANSLATION_UNAVAILABLE' };
  if (error.status === 401) return { code: 'TRANSLATION_SESSION_CHANGED' };
  return { code: typeof reply.code === 'string' ? reply.code : 'NETWORK_ERROR' };
}
