import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { getAccountSessionKey } from '#core/backend/sessionBinding.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { Field } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { readReason } from './readReason.ts';

const unreadable = failure('INVALID_RESPONSE', 'A reply to the team of a business could not be used.');

/** For changes that take a fresh session. Nothing was done, so they can be asked for again with one. */
const wantsFreshSession = /_REAUTH(_REQUIRED)?$/;

/**
 * Asks for those who run a business. The backend learns in whose sign-in the page believes itself, and acts for nobody
 * else. `VERSION_CONFLICT` says that what was to be changed isn't any more what the page has seen. For `reasons` see
 * `readReason`.
 */
export const createMemberCalls =
  ({ getClient }: Pick<ServiceBackend, 'getClient'>, reasons?: readonly string[]) =>
  <Data>(procedure: string, args: object, data: Field<Data>): Promise<ServiceResult<Data>> =>
    ask(
      getClient,
      async client => {
        const answer = await send(client, procedure, args, reasons);
        if (!wantsFreshSession.test(answer.error?.message ?? '')) return answer;
        await client.auth.refreshSession();
        return send(client, procedure, args, reasons);
      },
      unreadable,
      ({ reply, madeFor }) => (isMeant(reply, madeFor) ? readReply(data, reply) : undefined),
    );

/** Where a reply says for whom and about which business it was made, it has to be what was asked. */
const isMeant = (reply: unknown, madeFor: Readonly<Record<string, unknown>>): boolean =>
  !isRecord(reply) ||
  Object.entries(madeFor).every(
    ([name, expected]) =>
      !expected || !reply[name] || String(reply[name]).toLowerCase() === String(expected).toLowerCase(),
  );

async function send(client: SupabaseClient, procedure: string, args: object, reasons?: readonly string[]) {
  const { session } = (await client.auth.getSession()).data;
  const [expected_subject_id, expected_session_id] = getAccountSessionKey(session)?.split(':') ?? [];
  if (!session || !expected_session_id) return { data: null, error: { code: 'AUTH_REQUIRED', message: '' } };
  const answer = await client
    .rpc(procedure, { ...args, expected_subject_id, expected_session_id })
    .setHeader('Authorization', `Bearer ${session.access_token}`);
  if (answer.error) {
    const error = readReason(answer.error, reasons);
    return error === answer.error ? answer : { data: null, error };
  }
  const organizationId = 'target_organization_id' in args && args.target_organization_id;
  const madeFor = { subjectId: expected_subject_id, sessionId: expected_session_id, organizationId };
  return { data: { reply: answer.data as unknown, madeFor }, error: null };
}
