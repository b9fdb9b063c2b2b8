import type { DesktopBridge } from '#contract/bridge.ts';
import { isLoopback } from '#contract/links/loopback.ts';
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
  const bare = !address.username && !address.password && !address.search && !address.hash && address.pathname === '/';
  return isLoopback(address) && address.port && bare ? { url: address.origin, anonKey } : null;
}
