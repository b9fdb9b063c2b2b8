import { beforeEach, expect, test } from 'vitest';
import { createAppConfiguration } from '../config/appConfiguration.ts';
import { readBuildSettings } from '../config/readBuildSettings.ts';
import { loggingService } from '../logging/loggingService.ts';
import { createDiagnosticsService } from './diagnosticsService.ts';

const open = (settings = {}) => createDiagnosticsService(createAppConfiguration(readBuildSettings(settings)));

beforeEach(() => loggingService.clearLogs());

test('what leaves the page names no place and holds no secret', () => {
  const service = open();
  service.setAppContext({ activeView: 'community', activeCommunityId: 'rooftop', activeChannelId: 'seed-swap' });
  loggingService.logError('Request failed', { token: 'hushhush', body: 'Dear Ada' }, 'remote-config');
  expect(service.getSnapshot().serviceStatus).toMatchObject({ activeCommunityId: 'rooftop', authState: 'signed_out' });
  const exported = service.exportDiagnostics();
  expect(exported).not.toMatch(/rooftop|seed-swap|hushhush|Dear Ada/);
  expect(JSON.parse(exported)).toMatchObject({
    schemaVersion: 1,
    app: { version: '1.0.0-dev.0', dataSource: 'supabase' },
    serviceStatus: { activeView: 'community', supabaseStatus: 'configured', supabaseHost: '127.0.0.1:55421' },
    recentLogs: [{ message: 'Request failed' }],
    note: expect.stringContaining('private message content fields are excluded.'),
  });
});

test('lists the newest errors first and picks the one about the backend', () => {
  const service = open();
  for (let number = 1; number <= 25; number += 1) loggingService.logError(`Failure ${number}`, {}, 'drawing');
  expect(service.getSnapshot().serviceStatus.lastApiError).toBeNull();
  loggingService.logError('Network failure', {}, 'remote-config');
  loggingService.logInfo('Fine');
  const { recentErrors, serviceStatus } = service.getSnapshot();
  expect(recentErrors.map(({ message }) => message).slice(0, 2)).toEqual(['Network failure', 'Failure 25']);
  expect(recentErrors).toHaveLength(20);
  expect(serviceStatus.lastApiError?.message).toBe('Network failure');
  expect(service.createExportPayload({ recentLogLimit: 2 }).recentLogs).toHaveLength(2);
});

test('reads as plain text', () => {
  const service = open({ VITE_APP_ENVIRONMENT: 'demo', VITE_DATA_SOURCE: 'mock', VITE_DEMO_MODE: 'true' });
  const text = service.exportDiagnostics('text');
  expect(text).toMatch(/^Corvela diagnostics\n.*\nDesktop shell: browser fallback\n.*\nSupabase: mock\n/s);
  expect(text).toMatch(/\n\nRecent errors:\nNone\n\nRecent redacted logs:\nNone\n\nRedacted/);
});
