import type { ReadableStore } from '../state/store.ts';

export type HealthWord = 'healthy' | 'degraded' | 'offline' | 'unknown';

export interface NetworkStatusSnapshot {
  readonly state: 'online' | 'offline' | 'backend_unreachable' | 'degraded' | 'checking';
  readonly browserOnline: boolean;
  /** Null until the backend was asked. */
  readonly backendReachable: boolean | null;
  readonly checkedAt: string | null;
  readonly reason?: string;
  /** What people are told: everything works, something doesn't, nothing does. */
  readonly product: 'ONLINE' | 'LIMITED' | 'OFFLINE';
  readonly rest: HealthWord;
  readonly realtime: HealthWord;
  readonly edge: HealthWord;
  readonly edgeCapability: EdgeCapability;
}

export type EdgeCapability = 'EDGE_UNKNOWN' | 'EDGE_HEALTHY' | 'EDGE_UNAVAILABLE';

export interface EdgeHealth {
  health: HealthWord;
  capability: EdgeCapability;
}

/** Companion windows don't start it: their calls of serverless functions are refused, so they would read LIMITED. */
export interface NetworkStatusService extends ReadableStore<NetworkStatusSnapshot> {
  /** Checks go on until everybody who started them has stopped them. A start that names an interval checks at once. */
  start(options?: { healthCheckIntervalMs?: number }): () => void;
  checkBackendHealth(timeoutMs?: number, force?: boolean): Promise<NetworkStatusSnapshot>;
  /** Only the sources "feed" and "presence" count. */
  noteRealtime(report: { source: string; health: HealthWord }): void;
  classifyEdgeHealth(result: { reached: boolean; ok: boolean; status: number }): EdgeHealth;
}

export declare const networkStatusService: NetworkStatusService;
