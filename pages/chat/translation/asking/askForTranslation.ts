import { isRecord } from '#core/values/isRecord.ts';
import type { TranslationRequest } from '../contentTranslationService.ts';
import type { TranslationIdentity } from './signInWatch.ts';

const patience = 18_000;

/** Answers what the service said, or the code of its refusal. */
export async function askForTranslation(
  { client, accessToken }: TranslationIdentity,
  { scope, sourceId, targetLanguage, expectedRevision }: TranslationRequest,
  signal: AbortSignal,
): Promise<{ readonly data: unknown } | { readonly code: string }> {
  const revision = expectedRevision && { expectedRevision: new Date(expectedRevision).toISOString() };
  const { data, error } = await client.functions.invoke('ai-translate', {
    body: { scope, sourceId, targetLanguage, ...revision },
    headers: { Authorization: `Bearer ${accessToken}` },
    signal,
    timeout: patience,
  });
  return error ? { code: await readCode(error) } : { data };
}

async function readCode(error: unknown): Promise<string> {
  const response = isRecord(error) || error instanceof Error ? Reflect.get(error, 'context') : undefined;
  if (!(response instanceof Response)) return 'NETWORK_ERROR';
  if (response.status === 404 || response.status === 503) return 'TRANSLATION_UNAVAILABLE';
  if (response.status === 401) return 'TRANSLATION_SESSION_CHANGED';
  const body: unknown = await response.json().catch(() => null);
  return isRecord(body) && typeof body.code === 'string' ? body.code : 'NETWORK_ERROR';
}
