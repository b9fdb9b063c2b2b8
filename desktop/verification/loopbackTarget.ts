import { isLoopback } from '../contract/links/loopback.ts';
import { publicKeyRole } from '../contract/publicBackendKey.ts';

/** The local backend of a smoke run or a review by hand, which may use no other. */
export const localOrigin = 'http://127.0.0.1:55421';

/** Hosted services that a verification run must never reach, wherever in an address they are named. */
const blockedMarkers = [
  'supabase.co',
  'supabase.in',
  'pooler.supabase.com',
  'amazonaws.com',
  'neon.tech',
  'r2.cloudflarestorage.com',
  'livekit.cloud',
  'resend.com',
];

const longestAddress = 2048;

export type TargetRefusal =
  'URL_REQUIRED' | 'URL_REJECTED' | 'REMOTE_FORBIDDEN' | 'SERVICE_ROLE_FORBIDDEN' | 'ANON_KEY_REQUIRED';

export interface LoopbackTarget {
  /** The origin, without a path. */
  url: string;
  origin: string;
  anonKey: string;
}

type TargetDecision =
  | ({ ok: true; code: 'LOOPBACK' } & LoopbackTarget)
  | { ok: false; code: TargetRefusal /** The blocked service that the address names. */; marker?: string };

/** Lets a verification run use a backend on this machine, with a key that any page may hold, and no other. */
export function evaluateReleaseE2eTarget(address = '', key = ''): TargetDecision {
  const refuse = (code: TargetRefusal) => ({ ok: false as const, code });
  const text = address.trim();
  if (!text) return refuse('URL_REQUIRED');
  if (text.length > longestAddress) return refuse('URL_REJECTED');
  const marker = blockedMarkers.find(each => text.toLowerCase().includes(each));
  if (marker) return { ...refuse('REMOTE_FORBIDDEN'), marker };
  const url = URL.parse(text);
  if (!url) return refuse('URL_REJECTED');
  if (!isLoopback(url)) return refuse('REMOTE_FORBIDDEN');
  const isBare = !url.username && !url.password && !url.search && !url.hash && url.pathname === '/';
  if (!url.port || !isBare) return refuse('URL_REJECTED');
  const role = publicKeyRole(key);
  if (role !== 'anon') return refuse(role === 'service_role' ? 'SERVICE_ROLE_FORBIDDEN' : 'ANON_KEY_REQUIRED');
  return { ok: true, code: 'LOOPBACK', url: url.origin, origin: url.origin, anonKey: key.trim() };
}
