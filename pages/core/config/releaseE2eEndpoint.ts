import type { DesktopBridge } from '#contract/bridge.ts';
import { isPublicBackendKey } from '#contract/publicBackendKey.ts';
import { isRecord } from '../values/isRecord.ts';

/** The backend on this machine that the host approved for a verification run; it replaces the one of the build. */
export function readReleaseE2eEndpoint(
  bridge: Partial<Pick<DesktopBridge, 'getReleaseE2eEndpoint'>> | undefined,
): { url: string; anonKey: string } | null {
  const endpoint: unknown = bridge?.getReleaseE2eEndpoint?.();
  if (!isRecord(endpoint)) return null;
  const { url, anonKey } = endpoint;
  if (typeof url !== 'string' || url.length > 2048 || !URL.canParse(url)) return null;
  if (typeof anonKey !== 'string' || !isPublicBackendKey(anonKey)) return null;
  const address = new URL(url);
  const local = address.protocol === 'http:' && ['127.0.0.1', 'localhost'].includes(address.hostname) && address.port;
  const bare = !address.username && !address.password && !address.search && !address.hash && address.pathname === '/';
  return local && bare ? { url: address.origin, anonKey } : null;
}
