import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import { authErrorKey } from '../auth/authErrorMap.ts';
import { authService } from '../auth/authService.ts';

/** Whose sign-in the account site hands over. */
export interface HandoffIdentity {
  readonly userId: string;
  readonly maskedEmail: string;
  readonly displayName: string | null;
}

/** The code of a refusal is its text in the `auth` catalogue. */
const refuse = (text: MessageKey<'auth'>) => failure(text);
const isText = (value: unknown, shortest: number, longest: number): value is string =>
  typeof value === 'string' && value.length >= shortest && value.length <= longest;
const isToken = (value: unknown, shortest: number, longest: number): value is string =>
  isText(value, shortest, longest) && !/[\s\p{Cc}]/u.test(value);

/** Takes nothing over yet: people first see whose account it is. */
export async function previewSignInHandoff(nonce: string): Promise<ServiceResult<HandoffIdentity>> {
  if (!nonce) return refuse('handoff.error.invalidLink');
  const client = getSupabaseClient();
  if (!client) return refuse('handoff.error.unavailable');
  const reply = await continueSession(client, 'preview', nonce);
  const identity = reply.ok && reply.data.identity;
  if (!isRecord(identity)) return refuse('handoff.error.verification');
  const { user_id: userId, email_masked: maskedEmail, display_name: displayName } = identity;
  const isNamed = displayName === null || isText(displayName, 0, 120);
  if (!isUuid(userId) || !isText(maskedEmail, 1, 320) || !isNamed) return refuse('handoff.error.verification');
  return { ok: true, data: { userId, maskedEmail, displayName } };
}

/** Works once. Whoever the tokens belong to has to be the one that was shown. */
export async function confirmSignInHandoff(nonce: string, { userId }: HandoffIdentity): Promise<ServiceResult> {
  const client = getSupabaseClient();
  if (!client) return refuse('handoff.error.unavailable');
  const reply = await continueSession(client, 'poll', nonce);
  // The link may still be good: nobody has answered.
  if (!reply.ok && reply.error.code === 'NETWORK') return refuse('handoff.error.transfer');
  const { access_token, refresh_token } = reply.ok ? reply.data : {};
  if (!isToken(access_token, 20, 8_192) || !isToken(refresh_token, 1, 4_096)) return refuse('handoff.error.usedLink');
  const { data } = await client.auth.getUser(access_token);
  if (data.user?.id !== userId) return refuse('handoff.error.identity');
  const result = await authService.establishSession(access_token, refresh_token);
  return result.ok ? result : refuse(authErrorKey(result.error.code));
}

const notReady = failure('HANDOFF_NOT_READY', 'A sign-in could not be handed over.');

const continueSession = (
  client: SupabaseClient,
  phase: 'preview' | 'poll',
  nonce: string,
): Promise<ServiceResult<Readonly<Record<string, unknown>>>> =>
  ask(
    () => client,
    ({ functions }) => functions.invoke<unknown>('session-continue', { body: { phase, nonce } }),
    notReady,
    reply => (isRecord(reply) && reply.status === 'ready' ? reply : undefined),
  );
