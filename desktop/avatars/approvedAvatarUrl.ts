import { app } from 'electron';
import { isLoopback } from '../contract/links/loopback.ts';

const isBackendHost = (host: string) => /\.supabase\.(?:co|in)$/.test(host);

/** Whoever calls has chosen the address. Anywhere else it could name a machine that only this one can reach. */
export function isApprovedAvatarUrl(address: string): boolean {
  const url = URL.parse(address);
  if (!url || url.username || url.password) return false;
  if (!app.isPackaged && isLoopback(url)) return true;
  const others = (process.env.ZUVAN_APPROVED_CDN_HOSTS ?? '').split(',').map(host => host.trim().toLowerCase());
  return url.protocol === 'https:' && (isBackendHost(url.hostname) || others.includes(url.hostname));
}
