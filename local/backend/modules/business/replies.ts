import type { Caller } from '../../core/schema.ts';

/** In milliseconds: how long an answer may be shown. */
const life = 30_000;

const from = (time: number) => new Date(time).toISOString();

/** How procedures for everybody answer. They say null instead when there is nothing that everybody may see. */
export const answerEverybody = <Data>(source: string, data: Data) => {
  const now = Date.now();
  return { schemaVersion: 1, source, checkedAt: from(now), expiresAt: from(now + life), data };
};

/** How procedures answer that tell somebody what is between them and a business. */
export const answerInSession = <Data extends object>({ me, session }: Caller, organizationId: string, data: Data) => ({
  ...{ schemaVersion: 1, organizationId, subjectId: me, sessionId: session, expiresAt: from(Date.now() + life) },
  ...data,
});
