import { requestDiscipline } from '../../backend/requestDiscipline.ts';
import type { HealthWord } from '../networkStatusService.ts';
import { readHealth } from '../readHealth.ts';

export interface ProbeTarget {
  url: string;
  anonKey: string;
}

const ask = async (address: string, timeoutMs: number, headers: Record<string, string>): Promise<Response | null> => {
  try {
    return await fetch(address, { cache: 'no-store', signal: AbortSignal.timeout(timeoutMs), headers });
  } catch {
    return null;
  }
};

/** Health of the backend's tables and procedures. */
export async function probeRest({ url, anonKey }: ProbeTarget, timeoutMs: number): Promise<HealthWord> {
  const base = `${url}/rest/v1/`;
  const headers = { apikey: anonKey, accept: 'application/json' };
  requestDiscipline.note('rest:health');
  let reply = await ask(base, timeoutMs, headers);
  // Hosted backends close the root to public keys. The compatibility procedure is open to them.
  if (reply?.status === 401 || reply?.status === 403) {
    reply = await ask(`${base}rpc/get_public_schema_compatibility`, timeoutMs, headers);
  }
  if (!reply) return 'offline';
  return reply.ok ? 'healthy' : 'degraded';
}

export async function probeFunctions({ url }: ProbeTarget, timeoutMs: number) {
  requestDiscipline.note('functions:health');
  const reply = await readHealth(`${url}/functions/v1/health`, timeoutMs).catch(() => null);
  return { reached: reply !== null, ok: reply?.ok ?? false, status: reply?.status ?? 0 };
}
