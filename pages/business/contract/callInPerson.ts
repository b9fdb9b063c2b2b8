import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { getAccountSessionKey } from '#core/backend/sessionBinding.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from './businessCalls.ts';
import { callInSession } from './callInSession.ts';
import { type RecordOf, record, type Shape } from './fields.ts';

/** For procedures that are told who the page believes to be signed in, and refuse everybody else. */
export const createCallInPerson =
  ({ getClient }: Pick<ServiceBackend, 'getClient'>) =>
  async <Fields extends Shape>(
    procedure: string,
    args: object,
    fields: Fields,
  ): Promise<ServiceResult<Fresh<RecordOf<Fields>>>> => {
    const session = (await getClient()?.auth.getSession())?.data.session;
    const [expected_subject_id, expected_session_id] = getAccountSessionKey(session)?.split(':') ?? [];
    const whole = { ...args, expected_subject_id, expected_session_id };
    return callInSession(getClient, procedure, whole, record(fields));
  };
