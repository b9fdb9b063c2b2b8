import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { readBuildSettings } from '../config/readBuildSettings.ts';
import { stubLocalStorage } from '../storage/sampleStorage.ts';
import { createCrashReporterService } from './crashReporterService.ts';
import { validateErrorReportConfig } from './errorReportConfig.ts';
import { createErrorReportProvider } from './errorReportProvider.ts';

const settings = {
  VITE_APP_ENVIRONMENT: 'production',
  VITE_ERROR_REPORTS: 'true',
  VITE_ERROR_REPORTS_DSN: 'https://key1@o12.ingest.de.sentry.io/34',
  VITE_ERROR_REPORTS_ENVIRONMENT: 'production',
  VITE_ERROR_REPORTS_RELEASE: 'zuvan@1.0.0',
};
const config = validateErrorReportConfig(readBuildSettings(settings));
if (!config) throw new Error('The sample settings are valid.');

const bodies: string[] = [];
let storage: ReturnType<typeof stubLocalStorage>;

beforeEach(() => {
  storage = stubLocalStorage();
  bodies.length = 0;
  const passOn = fetch;
  vi.stubGlobal('fetch', async (...request: [address: string, { body: string }]) => {
    // Services that earlier files have started still ask their own backends.
    if (!String(request[0]).includes('.sentry.io/')) return passOn(...request);
    bodies.push(request[1].body);
    return new Response();
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

function openReporter() {
  const reporter = createCrashReporterService();
  const gate = () => reporter.getStatus().enabled && reporter.isExternalSendingEnabled();
  reporter.configureProvider(createErrorReportProvider(config!, gate));
  return reporter;
}

function raise(error = new TypeError('Ada wrote: secret')) {
  error.stack = `${error.name}: Ada wrote: secret
    at open (file:///C:/Users/Ada/dist/pages/assets/main-Ab12_d-8.js:7:31)
    at other (https://elsewhere.example/assets/main.js:1:1)
    at http://127.0.0.1:55420/assets/start-up-Ab12cd34.js:12:5`;
  return error;
}

test('a report holds the kind of error and its place in our code, and nothing else', async () => {
  const reporter = openReporter();
  reporter.setEnabled(true);
  reporter.setExternalSendingEnabled(true);
  reporter.captureException(raise());
  await vi.waitFor(() => expect(bodies).toHaveLength(1));
  const [, , event = ''] = bodies[0]?.split('\n') ?? [];
  expect(JSON.parse(event)).toEqual({
    event_id: expect.any(String),
    platform: 'javascript',
    level: 'error',
    environment: 'production',
    release: 'zuvan@1.0.0',
    exception: {
      values: [
        {
          type: 'TypeError',
          value: 'Corvela renderer exception',
          stacktrace: {
            frames: [
              { filename: 'app:///bundle-Ab12cd34.js', lineno: 12, colno: 5, in_app: true },
              { filename: 'app:///bundle-Ab12_d-8.js', lineno: 7, colno: 31, in_app: true },
            ],
          },
        },
      ],
    },
    tags: { component: 'renderer' },
    fingerprint: ['zuvan-renderer', 'TypeError', 'app:///bundle-Ab12_d-8.js:7'],
    sdk: expect.any(Object),
  });
  expect(bodies[0]).not.toMatch(/Ada|secret|elsewhere/);
});

test('nothing leaves before both permissions are given, nor after one is withdrawn', async () => {
  const reporter = openReporter();
  reporter.captureException(raise());
  expect(reporter.getStatus()).toMatchObject({ enabled: false, provider: 'sentry', queuedLocalRecords: 0 });
  reporter.setEnabled(true);
  reporter.captureException(raise());
  expect(reporter.getStatus().queuedLocalRecords).toBe(1);
  expect(reporter.setExternalSendingEnabled(true)).toBe(true);
  expect(reporter.getStatus().queuedLocalRecords).toBe(0);
  reporter.captureException(raise());
  storage.isFull = true;
  expect(reporter.setExternalSendingEnabled(false)).toBe(false);
  reporter.captureException(raise());
  storage.isFull = false;
  reporter.setExternalSendingEnabled(true);
  reporter.captureException(raise(new RangeError()));
  await vi.waitFor(() => expect(bodies).toEqual([expect.stringContaining('RangeError')]));
});

test('sends ten reports a minute at most', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const reporter = openReporter();
  reporter.setEnabled(true);
  reporter.setExternalSendingEnabled(true);
  for (let count = 0; count < 11; count += 1) reporter.captureException(raise());
  await vi.waitFor(() => expect(bodies).toHaveLength(10));
  vi.advanceTimersByTime(60_000);
  reporter.captureException(raise());
  await vi.waitFor(() => expect(bodies).toHaveLength(11));
});

test.each([
  [{}, true],
  [{ VITE_ERROR_REPORTS_RELEASE: 'zuvan@1.0.0-beta.2' }, true],
  [{ VITE_ERROR_REPORTS: 'yes' }, false],
  [{ VITE_ERROR_REPORTS_RELEASE: 'zuvan@1.0.0-Beta' }, false],
  [{ VITE_ERROR_REPORTS_ENVIRONMENT: 'development' }, false],
  [{ VITE_ERROR_REPORTS_DSN: 'https://key1@o12.ingest.de.sentry.io:443/34' }, false],
  [{ VITE_ERROR_REPORTS_DSN: 'https://key1:secret@o12.ingest.de.sentry.io/34' }, false],
  [{ VITE_ERROR_REPORTS_DSN: 'https://key1@o12.ingest.de.sentry.io.evil.example/34' }, false],
])('with %j error reports are possible: %s', (changes, isPossible) => {
  const given = readBuildSettings({ ...settings, ...changes });
  expect(validateErrorReportConfig(given) !== null).toBe(isPossible);
});
