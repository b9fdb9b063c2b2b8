import { serverClock } from '#core/backend/serverClock.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { exactRecord, type Field, id, instant, one } from '#core/values/replyFields.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { type Fresh, toFresh } from './businessCalls.ts';
import { createMemberCalls } from './createMemberCalls.ts';

/** Asks for a signed-in person about one subject, `source`, of which others see less or nothing. */
export function createPersonCalls(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  source: string,
  now = serverClock.now,
) {
  const call = createMemberCalls({ getClient });
  const envelopeOf = <Data>(data: Field<Data>) =>
    exactRecord({
      schemaVersion: one(1),
      source: one(source),
      subjectId: id,
      sessionId: id,
      checkedAt: instant,
      expiresAt: instant,
      data,
    });
  return {
    async read<Data>(procedure: string, args: object, data: Field<Data>): Promise<ServiceResult<Fresh<Data>>> {
      const askedAt = now();
      const answer = await call(procedure, args, envelopeOf(data));
      return answer.ok ? toFresh(answer.data, askedAt, now) : answer;
    },

    /** An answer that comes late tells as well what has been done. */
    async change<Data>(procedure: string, args: object, data: Field<Data>): Promise<ServiceResult<Data>> {
      const answer = await call(procedure, args, envelopeOf(data));
      return answer.ok ? { ok: true, data: answer.data.data } : answer;
    },
  };
}
