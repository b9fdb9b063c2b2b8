import type { ReadableStore } from '../state/store.ts';
import type { ServiceStatus } from './remoteConfigModel.ts';

export interface MaintenanceStatus {
  readonly status: ServiceStatus;
  readonly message: string;
  /** The text to show in place of the message; absent when the backend wrote its own. */
  readonly detail?: 'statusOnly' | 'probeUnavailable' | 'probeNotConfigured' | 'mockDetail';
  readonly startedAt?: string | null;
  readonly estimatedEndAt?: string | null;
  readonly checkedAt: string | null;
  readonly source: 'supabase' | 'fallback' | 'mock';
}

export interface MaintenanceStatusService extends ReadableStore<MaintenanceStatus> {
  refresh(timeoutMs?: number): Promise<MaintenanceStatus>;
}

export declare const maintenanceStatusService: MaintenanceStatusService;
