import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { exportsOf } from '#local/backend/core/moduleExports.ts';
import { startBackend } from '#local/backend/core/startBackend.ts';
import * as clientConfigModule from '#local/backend/modules/core/clientConfig.ts';
import { createAppConfiguration } from '../config/appConfiguration.ts';
import { readBuildSettings } from '../config/readBuildSettings.ts';
import { stubLocalStorage } from '../storage/sampleStorage.ts';
import { clientVersionStatus } from './clientVersionStatus.ts';
import { emergencyKillSwitches } from './emergencyKillSwitches.ts';
import { createRemoteConfigService, remoteConfigService } from './remoteConfigService.ts';
import { statusPageService } from './statusPageService.ts';

const open = (settings = {}) => createRemoteConfigService(createAppConfiguration(readBuildSettings(settings)));
const answer = vi.fn<() => Response>();
const minute = 60_000;
const day = 1_440 * minute;
let storage: ReturnType<typeof stubLocalStorage>;

beforeEach(() => {
  vi.useFakeTimers();
  storage = stubLocalStorage();
  answer.mockReset().mockImplementation(() => Response.json({}));
  vi.stubGlobal('fetch', async () => answer());
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
  emergencyKillSwitches.clearRemoteConfig();
});

const switchUploadsOff = () => Response.json({ killSwitches: { disableUploads: true } });
const unavailable = () => new Response(null, { status: 503 });

test('an emergency switch holds through failures and restarts for a day, then ends', async () => {
  answer.mockImplementationOnce(switchUploadsOff).mockImplementation(unavailable);
  await open().refresh();
  vi.advanceTimersByTime(day - minute);
  const later = open();
  expect((await later.refresh()).source).toBe('cache');
  expect(emergencyKillSwitches.isActive('disableUploads')).toBe(true);
  vi.advanceTimersByTime(2 * minute);
  expect((await later.refresh()).source).toBe('defaults');
  expect(emergencyKillSwitches.isActive('disableUploads')).toBe(false);
});

test('a failed refresh lifts no emergency switch where nothing can be stored', async () => {
  storage.isFull = true;
  answer.mockImplementationOnce(switchUploadsOff).mockImplementation(unavailable);
  const service = open();
  await service.refresh();
  vi.advanceTimersByTime(5 * minute);
  await service.refresh();
  expect(answer).toHaveBeenCalledTimes(2);
  expect(emergencyKillSwitches.isActive('disableUploads')).toBe(true);
  vi.advanceTimersByTime(day);
  await service.refresh();
  expect(emergencyKillSwitches.isActive('disableUploads')).toBe(false);
});

test('a small window holds to the limits and switches that the main one was told, also later ones', async () => {
  const window = new EventTarget();
  vi.stubGlobal('addEventListener', window.addEventListener.bind(window));
  const [main, small] = [open(), open()];
  const tell = async (config: object) => {
    vi.advanceTimersByTime(5 * minute);
    answer.mockImplementationOnce(() => Response.json(config));
    await main.refresh();
    emergencyKillSwitches.clearRemoteConfig();
  };
  await tell({ uploadLimits: { maxUploadBytes: 20_000_000 } });
  small.followCachedConfig();
  expect(small.getSnapshot().uploadLimits.maxUploadBytes).toBe(20_000_000);
  await tell({ killSwitches: { disableMessageEditing: true } });
  window.dispatchEvent(Object.assign(new Event('storage'), { key: 'zuvan.remoteConfig.v1' }));
  expect(emergencyKillSwitches.isActive('disableMessageEditing')).toBe(true);
  expect(answer).toHaveBeenCalledTimes(2);
});

test('asks every five minutes at most, and less and less of a backend that fails', async () => {
  const service = open();
  await Promise.all([service.refresh(), service.refresh()]);
  answer.mockImplementation(unavailable);
  for (const [index, pause] of [5, 0.5, 1, 2, 5, 5].entries()) {
    vi.advanceTimersByTime(pause * minute - 1);
    await service.refresh();
    expect(answer).toHaveBeenCalledTimes(index + 1);
    vi.advanceTimersByTime(1);
    await service.refresh();
    expect(answer).toHaveBeenCalledTimes(index + 2);
  }
});

test.each([
  ['too long', () => Response.json({ latestVersion: '9.9.9', padding: 'ü'.repeat(33_000) })],
  ['no JSON', () => new Response('{"latestVersion":"9.9.9"}', { headers: { 'content-type': 'text/html' } })],
  ['broken', () => new Response('{"latestVersion":"9.9.9"')],
  ['a refusal', () => Response.json({ latestVersion: '9.9.9' }, { status: 503 })],
])('a reply that is %s leaves the defaults', async (_, reply) => {
  answer.mockImplementation(reply);
  expect(await open().refresh()).toMatchObject({ latestVersion: '1.0.0-dev.0', source: 'defaults' });
});

test.each([
  ['{"schemaVersion":1,"cachedAt":0,"config":{"latestVersion":"2.0.0"}}', 'cache'],
  ['{"fetchedAt":"1970-01-01T00:00:00Z","latestVersion":"2.0.0"}', 'cache'],
  ['{"schemaVersion":1,"cachedAt":-60001,"config":{"latestVersion":"2.0.0"}}', 'defaults'],
  ['{"schemaVersion":1,"cachedAt":0,"config":[]}', 'defaults'],
  ['{"fetchedAt":"once","latestVersion":"2.0.0"}', 'defaults'],
  ['{', 'defaults'],
])('a day later the cache entry %s gives the %s', (entry, source) => {
  vi.setSystemTime(day);
  storage.items.set('zuvan.remoteConfig.v1', entry);
  const config = open().loadCachedConfig();
  expect([config.source, config.latestVersion]).toEqual([source, source === 'cache' ? '2.0.0' : '1.0.0-dev.0']);
});

test('takes over only what it understands', () => {
  const service = open({ VITE_STATUS_PAGE_URL: '' });
  const config = service.applyConfig({
    minimumSupportedVersion: 'v2.0.0',
    recommendedClientVersion: ' 2.0.0-beta.1+7 ',
    releaseChannel: 'rc',
    featureFlags: { enableBots: 'true', enableFriends: true, elsewhere: true },
    maintenance: { status: 'closed', message: ` ${'x'.repeat(300)}` },
    uploadLimits: { maxUploadBytes: 1e8, allowedMimeTypes: ['image/png', 'image', 3] },
    urls: { statusPageUrl: 'ftp://status.example', supportUrl: 'https://Support.example' },
  });
  expect(config).toMatchObject({
    minimumSupportedVersion: '0.1.0',
    recommendedClientVersion: '2.0.0-beta.1+7',
    releaseChannel: 'dev',
    featureFlags: { enableFriends: true },
    maintenance: { status: 'operational', message: 'x'.repeat(240) },
    uploadLimits: { maxUploadBytes: 52_428_800, allowedMimeTypes: ['image/png'] },
    urls: { statusPageUrl: '', supportUrl: 'https://support.example/', docsUrl: '' },
  });
  expect(Object.keys(config.featureFlags)).toEqual(['enableFriends']);
  expect(service.applyConfig({ uploadLimits: { maxUploadBytes: 0, allowedMimeTypes: ['none'] } }).uploadLimits).toEqual(
    {
      maxUploadBytes: 1,
      allowedMimeTypes: ['image/png', 'image/jpeg', 'image/webp', 'image/gif'],
    },
  );
});

test.each([
  [{}, 'http://127.0.0.1:55421/functions/v1/client-config'],
  [{ VITE_REMOTE_CONFIG_URL: 'https://config.example/client' }, 'https://config.example/client'],
  [{ VITE_REMOTE_CONFIG_URL: 'http://config.example/client' }, undefined],
  [{ VITE_APP_ENVIRONMENT: 'demo', VITE_DATA_SOURCE: 'mock', VITE_DEMO_MODE: 'true' }, undefined],
])('with %j it asks %s', (settings, url) => expect(open(settings).getRemoteConfigUrl()).toBe(url));

test('version and status page follow the configuration', async () => {
  const statuses: string[] = [];
  clientVersionStatus.subscribe(({ status }) => statuses.push(status));
  expect(await statusPageService.openStatusPage()).toEqual({ ok: false, reason: 'STATUS_PAGE_URL_NOT_CONFIGURED' });
  const urls = { statusPageUrl: 'https://status.example/now' };
  remoteConfigService.applyConfig({ minimumSupportedVersion: '2.0.0', urls }, 'cache');
  expect(statusPageService.getDisplayDomain()).toBe('status.example');
  remoteConfigService.applyConfig({}, 'defaults');
  expect(statuses).toEqual(['update_required', 'supported']);
});

test('understands the backend', async () => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  const backend = await startBackend({ modules: exportsOf(clientConfigModule) });
  const answer = { killSwitches: { disableUploads: true } };
  backend.db(clientConfigModule.service_announcements).insert({ route: 'client-config', answer });
  const config = await open({ VITE_SUPABASE_URL: backend.address }).refresh();
  await backend.stop();
  expect(config).toMatchObject({ ...answer, source: 'remote' });
});
