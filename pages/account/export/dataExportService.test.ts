import { afterAll, expect, test, vi } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { data_export_requests } from '#local/backend/modules/account/dataExport.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createShell } from '#shell/start/createShell.ts';
import { dataExportService } from './dataExportService.ts';

const world = openSmallWorld();
afterAll(() => {
  setBackendClientOverride(undefined);
  vi.unstubAllGlobals();
});

test('a copy of the data is given up once another device has asked for a newer one', async () => {
  setBackendClientOverride(world.ben);
  const shell = createShell({ userId: smallPeople.ben.id, features: [], report: vi.fn() });
  const service = shell.use(dataExportService);
  await service.requestExport();
  await service.readLastRequest();
  expect(service.getSnapshot().state).toBe('ready');
  const requested_at = new Date(Date.now() + 1000).toISOString();
  world.db(data_export_requests).insert({ user_id: smallPeople.ben.id, status: 'ready', requested_at });
  await service.readLastRequest();
  expect(service.getSnapshot().state).toBe('none');
});

test('after a restart people read what has become of the copy of their data, also while nobody answers', async () => {
  setBackendClientOverride(world.ada);
  const stored = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => void stored.set(key, text),
  });
  const read = async () => {
    const shell = createShell({ userId: smallPeople.ada.id, features: [], report: vi.fn() });
    return dataOf(await shell.use(dataExportService).readLastRequest()).status;
  };
  expect(await read()).toBe('not_requested');
  world.db(data_export_requests).insert({ user_id: smallPeople.ada.id, status: 'failed' });
  expect(await read()).toBe('failed');
  world.trouble.refuse('rest/v1/data_export_requests', 500);
  expect(await read()).toBe('failed');
});
