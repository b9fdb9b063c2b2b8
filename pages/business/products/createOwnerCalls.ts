import { serverClock } from '#core/backend/serverClock.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { type Fresh, toFresh } from '../contract/businessCalls.ts';
import { createMemberCalls } from '../contract/createMemberCalls.ts';
import { exactRecord, type Field, id, instant, one } from '../contract/fields.ts';

/** Asks for those who write the products of a business. What it answers counts for half a minute. */
export function createOwnerCalls(backend: Pick<ServiceBackend, 'getClient'>, now = serverClock.now) {
  const call = createMemberCalls(backend);
  return async <Data>(
    procedure: string,
    args: object,
    source: string,
    data: Field<Data>,
  ): Promise<ServiceResult<Fresh<Data>>> => {
    const envelope = exactRecord({
      ...{ schemaVersion: one(1), source: one(source), subjectId: id, sessionId: id },
      ...{ checkedAt: instant, expiresAt: instant, data },
    });
    const askedAt = now();
    const answer = await call(procedure, args, envelope);
    return answer.ok ? toFresh(answer.data, askedAt, now) : answer;
  };
}
