import type { HealthWord, NetworkStatusService, NetworkStatusSnapshot } from '../networkStatusService.ts';

type Health = Pick<NetworkStatusSnapshot, 'browserOnline' | 'rest' | 'realtime' | 'edge'>;

const isImpaired = (health: HealthWord) => health === 'offline' || health === 'degraded';

export function judgeProduct({ browserOnline, rest, realtime, edge }: Health): NetworkStatusSnapshot['product'] {
  if (!browserOnline || rest === 'offline') return 'OFFLINE';
  if (rest === 'degraded') return 'LIMITED';
  return rest === 'healthy' && (isImpaired(edge) || isImpaired(realtime)) ? 'LIMITED' : 'ONLINE';
}

export function stateWord(
  product: NetworkStatusSnapshot['product'],
  browserOnline: boolean,
): Exclude<NetworkStatusSnapshot['state'], 'checking'> {
  if (!browserOnline) return 'offline';
  return ({ OFFLINE: 'backend_unreachable', LIMITED: 'degraded', ONLINE: 'online' } as const)[product];
}

/** One channel that works is enough. */
export function judgeRealtime(reports: readonly HealthWord[]): HealthWord {
  return (['healthy', 'degraded', 'offline'] as const).find(word => reports.includes(word)) ?? 'unknown';
}

const realtimeReason = 'Core API is reachable. Realtime is limited.';

export function explain({ rest, edgeCapability, realtime }: Omit<NetworkStatusSnapshot, 'reason'>): string | undefined {
  if (rest === 'offline') return 'Core API is unreachable.';
  if (edgeCapability === 'EDGE_UNAVAILABLE') return 'Core API is reachable. Edge functions are unavailable.';
  return isImpaired(realtime) ? realtimeReason : undefined;
}

/** A report from a channel changes what people are told, not when the backend was last asked. */
export function applyRealtime(snapshot: NetworkStatusSnapshot, realtime: HealthWord): NetworkStatusSnapshot {
  const product = judgeProduct({ ...snapshot, realtime });
  if (product === snapshot.product && realtime === snapshot.realtime) return snapshot;
  const isReason = product === 'LIMITED' && snapshot.rest === 'healthy' && isImpaired(realtime);
  return {
    ...snapshot,
    realtime,
    product,
    state: snapshot.state === 'checking' ? 'checking' : stateWord(product, snapshot.browserOnline),
    ...(isReason && { reason: realtimeReason }),
  };
}

export const classifyEdgeHealth: NetworkStatusService['classifyEdgeHealth'] = ({ reached, ok }) =>
  reached && ok
    ? { health: 'healthy', capability: 'EDGE_HEALTHY' }
    : { health: 'offline', capability: 'EDGE_UNAVAILABLE' };

export const createFirstSnapshot = (browserOnline: boolean): NetworkStatusSnapshot => ({
  state: browserOnline ? 'online' : 'offline',
  browserOnline,
  backendReachable: null,
  checkedAt: null,
  product: browserOnline ? 'ONLINE' : 'OFFLINE',
  // Nothing has been read yet that could still hold.
  offlineSince: browserOnline ? null : 0,
  rest: 'unknown',
  realtime: 'unknown',
  edge: 'unknown',
  edgeCapability: 'EDGE_UNKNOWN',
});
