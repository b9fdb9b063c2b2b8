import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

type Reply = Readonly<Record<string, unknown>>;

const unavailable = failure('UNAVAILABLE', 'Channel subscriptions gave no readable answer.');
const codeForm = /^[A-Z][A-Z\d_]{2,60}$/;

/**
 * Calls a procedure of the paid channels. They answer a refusal as a record with its code, where others raise it. `read`
 * takes what is wanted; undefined means that the answer isn't whole.
 */
export const createSubscriptionCalls =
  ({ getClient }: Pick<ServiceBackend, 'getClient'>) =>
  async <Data>(
    procedure: string,
    args: object,
    read: (reply: Reply) => Data | undefined,
  ): Promise<ServiceResult<Data>> => {
    const answer = await ask(
      getClient,
      client => client.rpc(procedure, args),
      unavailable,
      (reply: unknown) => (isRecord(reply) ? reply : undefined),
    );
    if (!answer.ok) return answer;
    const { ok, code } = answer.data;
    if (ok !== true) return typeof code === 'string' && codeForm.test(code) ? failure(code) : unavailable;
    const data = read(answer.data);
    return data === undefined ? unavailable : { ok: true, data };
  };
