import { createRequestDiscipline } from '../backend/requestDiscipline.ts';

/** So long a good answer holds, in milliseconds: at the start several ask within it. */
const life = 2_000;

/** Apart from all others, which end with every sign-in: how a service is doesn't depend on who asks. */
export const healthAnswers = createRequestDiscipline();

/** Asks an address how the service behind it is, past the browser's cache. */
export async function readHealth(address: string, timeoutMs: number): Promise<Response> {
  const ask = () => fetch(address, { cache: 'no-store', signal: AbortSignal.timeout(timeoutMs) });
  const reply = await healthAnswers.share(address, life, ask, { cacheIf: ({ ok }) => ok });
  return reply.clone();
}
