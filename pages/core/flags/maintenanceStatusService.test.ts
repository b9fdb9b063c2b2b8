import { afterEach, expect, test, vi } from 'vitest';
import { createAppConfiguration } from '../config/appConfiguration.ts';
import { readBuildSettings } from '../config/readBuildSettings.ts';
import { healthAnswers } from '../network/readHealth.ts';
import { createMaintenanceStatusService } from './maintenanceStatusService.ts';

const check = (settings: Record<string, string>) =>
  createMaintenanceStatusService(createAppConfiguration(readBuildSettings(settings))).refresh();

afterEach(() => {
  vi.unstubAllGlobals();
  healthAnswers.invalidatePrefix('');
});

test.each([
  [200, '{"status":"maintenance","message":"Back at noon."}', 'maintenance', 'Back at noon.', undefined],
  [503, '{"status":"maintenance","message":"Back at noon."}', 'maintenance', 'Back at noon.', undefined],
  [200, '{"status":"degraded"}', 'degraded', 'Corvela services are operational.', 'statusOnly'],
  [200, 'fine', 'operational', 'Corvela services are operational.', 'statusOnly'],
  [
    503,
    '{"status":"degraded","message":"Slow."}',
    'operational',
    'Corvela services are running. An optional edge check is unavailable.',
    'probeUnavailable',
  ],
  [
    0,
    '',
    'operational',
    'Corvela services are running normally. The status check endpoint is currently unavailable.',
    'probeUnavailable',
  ],
])('%i %s means %s', async (code, body, status, message, detail) => {
  vi.stubGlobal('fetch', async () => {
    if (!code) throw new TypeError('Failed to fetch');
    return new Response(body, { status: code });
  });
  const snapshot = await check({});
  expect([snapshot.status, snapshot.message, snapshot.detail]).toEqual([status, message, detail]);
  expect(snapshot.source).toBe(detail === 'probeUnavailable' ? 'fallback' : 'supabase');
});

test('without a backend it asks nobody', async () => {
  vi.stubGlobal('fetch', vi.fn());
  const demo = { VITE_APP_ENVIRONMENT: 'demo', VITE_DATA_SOURCE: 'mock', VITE_DEMO_MODE: 'true' };
  expect(await check(demo)).toMatchObject({ status: 'operational', detail: 'mockDetail', source: 'mock' });
  expect(await check({ VITE_SUPABASE_URL: '' })).toMatchObject({
    status: 'degraded',
    message: 'Missing VITE_SUPABASE_URL.',
    detail: 'probeNotConfigured',
  });
  expect(fetch).not.toHaveBeenCalled();
});
