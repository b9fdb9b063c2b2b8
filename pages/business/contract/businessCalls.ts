import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import {
  exactRecord,
  type Field,
  id,
  instant,
  isoToMicroseconds,
  one,
  type RecordOf,
  record,
  type Shape,
} from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { callInSession } from './callInSession.ts';

/** What may be shown only for a short time: prices change, and businesses take back what they have published. */
export interface Fresh<Data> {
  readonly data: Data;
  /** In milliseconds, by `serverClock`. `useFresh` reads it again in time. */
  readonly until: number;
}

/** When the backend looked, and until when what it saw counts. */
export interface ReadTimes {
  readonly checkedAt: string;
  readonly expiresAt: string;
}

const longestLife = 30_000_000;
const madeAbout = record({ schemaVersion: one(1), organizationId: id });

/** Lets an answer count for as long as the backend says, from the question on, so that no clock has to be right. */
export function toFresh<Data>(
  found: (ReadTimes & { readonly data: Data }) | undefined,
  askedAt: number,
  now: () => number,
): ServiceResult<Fresh<Data> & ReadTimes> {
  const life = found ? isoToMicroseconds(found.expiresAt) - isoToMicroseconds(found.checkedAt) : 0;
  if (!found || life <= 0 || life > longestLife) return unreadable;
  const until = askedAt + life / 1_000;
  if (now() >= until) return expired;
  return { ok: true, data: { data: found.data, checkedAt: found.checkedAt, expiresAt: found.expiresAt, until } };
}

const unreadable = failure('INVALID_RESPONSE', 'A reply about businesses could not be used.');
const expired = failure('READ_EXPIRED', 'A reply about businesses came too late to be shown.');

/**
 * Asks about businesses, their products and what people do with them. Refusals have the backend's own code, as with
 * `ask`. `INVALID_RESPONSE` stands for all that nobody foresaw, an answer that isn't as agreed among it.
 */
export function createBusinessCalls({ getClient }: Pick<ServiceBackend, 'getClient'>, now = serverClock.now) {
  return {
    /** What everybody may see, signed in or not. Null when there is no such thing, or nobody may see it. */
    async readPublic<Data>(
      procedure: string,
      args: object,
      source: string,
      data: Field<Data>,
    ): Promise<ServiceResult<(Fresh<Data> & ReadTimes) | null>> {
      const envelope = exactRecord({
        schemaVersion: one(1),
        source: one(source),
        checkedAt: instant,
        expiresAt: instant,
        data,
      });
      const askedAt = now();
      const answer = await ask(
        getClient,
        client => client.rpc(procedure, args),
        unreadable,
        (reply: unknown) => (reply === null ? { found: null } : { found: readReply(envelope, reply) }),
      );
      if (!answer.ok) return answer;
      const { found } = answer.data;
      if (found === null) return { ok: true, data: null };
      return toFresh(found, askedAt, now);
    },

    /**
     * What a business is to the signed-in person, and what they change about that. It is asked in the name of the sign-in
     * that there is now, and an answer for any other, or about another business, doesn't count.
     */
    async callSignedIn<Fields extends Shape>(
      procedure: string,
      args: { readonly target_organization_id: string },
      fields: Fields,
    ): Promise<ServiceResult<Fresh<RecordOf<Fields>>>> {
      const answer = await callInSession(
        getClient,
        procedure,
        args,
        (reply, path) => ({ about: madeAbout(reply, path), data: record(fields)(reply, path) }),
        { now },
      );
      if (!answer.ok) return answer;
      const { data: reply, until } = answer.data;
      if (reply.about.organizationId !== args.target_organization_id.toLowerCase()) return unreadable;
      return { ok: true, data: { data: reply.data, until } };
    },
  };
}
