import { type AppConfiguration, appConfiguration } from '../config/appConfiguration.ts';
import { describeDataSource } from '../config/dataSourceService.ts';
import { loggingService } from '../logging/loggingService.ts';
import { readHealth } from '../network/readHealth.ts';
import { createStore, type ReadableStore } from '../state/store.ts';
import { isRecord } from '../values/isRecord.ts';
import { backendFunctionUrl } from './remote/backendFunctionUrl.ts';
import { readServiceStatus } from './remote/normalizeRemoteConfig.ts';
import type { ServiceStatus } from './remoteConfigModel.ts';

interface MaintenanceStatus {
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

type Answer = Omit<MaintenanceStatus, 'checkedAt'>;

export function createMaintenanceStatusService(configuration: AppConfiguration): MaintenanceStatusService {
  const store = createStore<MaintenanceStatus>({
    status: 'operational',
    message: 'Corvela services are operational.',
    detail: 'statusOnly',
    checkedAt: null,
    source: configuration.dataSource === 'mock' ? 'mock' : 'fallback',
  });
  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    async refresh(timeoutMs = 3_500) {
      const url = backendFunctionUrl(configuration, 'health');
      const answer = url ? await ask(url, timeoutMs) : answerWithoutBackend(configuration);
      const status = Object.freeze({ ...answer, checkedAt: new Date().toISOString() });
      store.set(status);
      return status;
    },
  };
}

export const maintenanceStatusService = createMaintenanceStatusService(appConfiguration);

async function ask(url: string, timeoutMs: number): Promise<Answer> {
  try {
    const reply = await readHealth(url, timeoutMs);
    const { status, message, startedAt, estimatedEndAt } = readMembers(await reply.text());
    // A service under maintenance may well answer 503.
    if (!reply.ok && status !== 'maintenance') {
      return unavailable('Corvela services are running. An optional edge check is unavailable.');
    }
    return {
      status: readServiceStatus(status),
      ...(typeof message === 'string'
        ? { message }
        : { message: 'Corvela services are operational.', detail: 'statusOnly' }),
      startedAt: typeof startedAt === 'string' ? startedAt : null,
      estimatedEndAt: typeof estimatedEndAt === 'string' ? estimatedEndAt : null,
      source: 'supabase',
    };
  } catch (error) {
    loggingService.logWarn('Maintenance status check failed', { error }, 'maintenance-status');
    return unavailable('Corvela services are running normally. The status check endpoint is currently unavailable.');
  }
}

const unavailable = (message: string): Answer => ({
  status: 'operational',
  message,
  detail: 'probeUnavailable',
  source: 'fallback',
});

function answerWithoutBackend(configuration: AppConfiguration): Answer {
  const { isMock, reason = 'Supabase status checks are not configured.' } = describeDataSource(configuration);
  if (!isMock) return { status: 'degraded', message: reason, detail: 'probeNotConfigured', source: 'fallback' };
  const message = 'Mock mode is active; scheduled maintenance checks are skipped.';
  return { status: 'operational', message, detail: 'mockDetail', source: 'mock' };
}

function readMembers(text: string): Record<string, unknown> {
  try {
    const body: unknown = JSON.parse(text);
    return isRecord(body) ? body : {};
  } catch {
    return {};
  }
}
