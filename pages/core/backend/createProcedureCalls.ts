import { isRecord } from '../values/isRecord.ts';
import { failure, type ServiceFailure, type ServiceResult } from '../values/serviceResult.ts';
import { ask } from './ask.ts';
import type { ServiceBackend } from './serviceBackend.ts';

type Reply = Readonly<Record<string, unknown>>;

const codeForm = /^[A-Z][A-Z\d_]{2,60}$/;

/**
 * Calls procedures that answer a refusal as a record with its code, where others raise it. `read` takes what is wanted;
 * nothing means that the answer isn't whole, which is told as `otherwise`.
 */
export const createProcedureCalls =
  ({ getClient }: Pick<ServiceBackend, 'getClient'>, otherwise: ServiceFailure) =>
  async <Data>(
    procedure: string,
    args: object,
    read: (reply: Reply) => Data | null | undefined,
  ): Promise<ServiceResult<Data>> => {
    const answer = await ask(
      getClient,
      client => client.rpc(procedure, args),
      otherwise,
      (reply: unknown) => (isRecord(reply) ? reply : undefined),
    );
    if (!answer.ok) return answer;
    const { ok, code } = answer.data;
    if (ok !== true) return typeof code === 'string' && codeForm.test(code) ? failure(code) : otherwise;
    const data = read(answer.data);
    return data === undefined || data === null ? otherwise : { ok: true, data };
  };
