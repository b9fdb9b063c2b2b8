import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { getAccountSessionKey } from '#core/backend/sessionBinding.ts';
import { type Field, field } from '#core/values/replyFields.ts';
import { failure, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';

const unreadable = failure('INVALID_RESPONSE', 'A reply about payments could not be used.');

/** For changes: the backend says no more than that it hasn't refused. */
export const nothing = field('anything', (value): value is unknown => value !== undefined);

/** Asks about payments, in the name of the sign-in that there is now. What nobody foresaw becomes `otherwise`. */
export async function callFinance<Data>(
  procedure: string,
  args: object,
  read: Field<Data>,
  otherwise: ServiceFailure = unreadable,
): Promise<ServiceResult<Data>> {
  const answer = await ask(
    serviceBackend.getClient,
    async client => {
      const { session } = (await client.auth.getSession()).data;
      const [p_subject, p_session] = getAccountSessionKey(session)?.split(':') ?? [];
      return client.rpc(procedure, { ...args, p_subject, p_session });
    },
    otherwise,
    (reply: unknown) => ({ data: readReply(read, reply) }),
  );
  if (!answer.ok) return answer;
  const { data } = answer.data;
  return data === undefined ? otherwise : { ok: true, data };
}
