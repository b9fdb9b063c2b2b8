import { expect, test } from 'vitest';
import { createAppConfiguration } from './appConfiguration.ts';
import { authGatewaySettings, resolveAuthGatewayUrl } from './authGateway.ts';
import { checkReadiness, describeDataSource } from './dataSourceService.ts';
import { readBuildSettings } from './readBuildSettings.ts';
import { readReleaseE2eEndpoint } from './releaseE2eEndpoint.ts';
import { isServiceUrl, resolveAccountOrigin } from './serviceAddresses.ts';

const configure = (given: Record<string, string>) => createAppConfiguration(readBuildSettings(given));
const demo = { VITE_APP_ENVIRONMENT: 'demo', VITE_DATA_SOURCE: 'mock', VITE_DEMO_MODE: 'true' };
const release = {
  VITE_APP_ENVIRONMENT: 'production',
  VITE_APP_VERSION: '1.0.0',
  VITE_DATA_SOURCE: 'supabase',
  VITE_SUPABASE_URL: 'https://backend.example',
  VITE_SUPABASE_ANON_KEY: 'sb_publishable_1',
};

test("a developer's build needs no setup", () => {
  expect(checkReadiness(configure({}))).toMatchObject({ ready: true, dataSource: 'supabase', releaseChannel: 'dev' });
});

test("a release takes none of the developer's values", () => {
  const { issues } = checkReadiness(configure({ ...release, VITE_SUPABASE_ANON_KEY: '' }));
  expect(issues).toEqual([{ code: 'SUPABASE_CONFIGURATION_INVALID', message: 'Missing VITE_SUPABASE_ANON_KEY.' }]);
});

test('paths are added to the address of the backend, whether it ends with a slash or not', () => {
  const { supabase } = configure({ ...release, VITE_SUPABASE_URL: 'https://backend.example/' });
  expect(supabase.url).toBe('https://backend.example');
});

test('demo data needs an explicit choice outside the stable channel', () => {
  expect(describeDataSource(configure({ ...demo, VITE_APP_VERSION: '1.0.0-beta.1' }))).toEqual({
    mode: 'mock',
    label: 'Mock',
    isMock: true,
    isSupabase: false,
    configured: true,
    explicit: true,
  });
  const { issues } = checkReadiness(configure({ ...demo, VITE_APP_VERSION: '1.0.0' }));
  expect(issues.map(issue => issue.code)).toEqual(['DATA_SOURCE_NOT_EXPLICIT', 'SUPABASE_CONFIGURATION_INVALID']);
});

const serviceKey = `a.${btoa('{"role":"service_role"}').replaceAll('=', '')}.b`;

test.each([
  ['http://localhost:4000', 'sb_publishable_1', undefined],
  ['http://backend.example', 'sb_publishable_1', 'VITE_SUPABASE_URL must use HTTPS, except for local Supabase.'],
  ['https://a:b@backend.example', 'sb_publishable_1', 'VITE_SUPABASE_URL must not contain credentials.'],
  ['somewhere', 'sb_publishable_1', 'VITE_SUPABASE_URL is not a valid URL.'],
  [
    'https://backend.example',
    serviceKey,
    'VITE_SUPABASE_ANON_KEY must be an anon or publishable key, never a service-role secret.',
  ],
])('backend %s with key %s', (VITE_SUPABASE_URL, VITE_SUPABASE_ANON_KEY, reason) => {
  const status = describeDataSource(configure({ ...release, VITE_SUPABASE_URL, VITE_SUPABASE_ANON_KEY }));
  expect(status.reason).toBe(reason);
  expect(status.configured).toBe(!reason);
});

test('hidden features open in development only', () => {
  const chosen = { VITE_UNRELEASED_FEATURES: 'radio, podcasts' };
  expect(configure(chosen).unreleasedFeatures).toEqual(['radio', 'podcasts']);
  expect(configure({ ...release, ...chosen }).unreleasedFeatures).toEqual([]);
  expect(configure({ ...chosen, VITE_APP_VERSION: '1.0.0' }).unreleasedFeatures).toEqual([]);
});

const testGateway = {
  VITE_AUTH_TEST_GATEWAY: 'true',
  VITE_SUPABASE_URL: 'https://backend.test.corvela.example',
  VITE_AUTH_TEST_GATEWAY_URL: 'https://auth.test.corvela.example/',
};

test.each<[Record<string, string>, string]>([
  [{}, 'http://127.0.0.1:55421/functions/v1/auth-gateway'],
  [release, 'https://auth.corvela.example'],
  [testGateway, 'https://auth.test.corvela.example'],
  [{ VITE_AUTH_GATEWAY_URL: 'https://elsewhere.example' }, 'AUTH_GATEWAY_PRODUCTION_ORIGIN_INVALID'],
  [{ VITE_AUTH_TEST_GATEWAY: 'yes' }, 'AUTH_TEST_GATEWAY_FLAG_INVALID'],
  [{ ...testGateway, VITE_AUTH_TEST_GATEWAY: 'false' }, 'AUTH_TEST_GATEWAY_OPT_IN_REQUIRED'],
  [{ ...testGateway, VITE_APP_ENVIRONMENT: 'production' }, 'AUTH_TEST_GATEWAY_ENVIRONMENT_INVALID'],
  [{ ...testGateway, VITE_SUPABASE_URL: 'https://backend.example' }, 'AUTH_TEST_GATEWAY_PROJECT_MISMATCH'],
  [{ ...testGateway, VITE_AUTH_TEST_GATEWAY_URL: 'https://other.example' }, 'AUTH_TEST_GATEWAY_ORIGIN_MISMATCH'],
])('auth gateway for %j: %s', (given, expected) => {
  const resolve = () => resolveAuthGatewayUrl(authGatewaySettings(readBuildSettings(given)));
  if (expected.startsWith('http')) {
    expect(resolve()).toBe(expected);
  } else {
    expect(resolve).toThrow(expected);
    expect(configure(given).authGatewayUrl).toBe('');
  }
});

test('links to this machine count as the service only in development', () => {
  const development = readBuildSettings({});
  const production = readBuildSettings(release);
  const local = 'http://127.0.0.1:55421';
  expect(isServiceUrl(`${local}/x`, development)).toBe(true);
  expect(isServiceUrl(`${local}/x`, production)).toBe(false);
  expect(isServiceUrl('https://WWW.corvela.example/x', production)).toBe(true);
  expect(isServiceUrl('https://evil-corvela.example', production)).toBe(false);
  expect(isServiceUrl('https://a:b@corvela.example', production)).toBe(false);
  expect(resolveAccountOrigin(development)).toBe(local);
  expect(resolveAccountOrigin(readBuildSettings({ VITE_ACCOUNT_ORIGIN: 'http://127.0.0.1:1' }))).toBe(
    'https://account.corvela.example',
  );
  expect(resolveAccountOrigin(readBuildSettings({ ...release, VITE_ACCOUNT_ORIGIN: local }))).toBe(
    'https://account.corvela.example',
  );
});

test.each([
  ['http://127.0.0.1:4000/', 'sb_publishable_1', { url: 'http://127.0.0.1:4000', anonKey: 'sb_publishable_1' }],
  ['http://127.0.0.1/', 'sb_publishable_1', null],
  ['http://backend.example:4000', 'sb_publishable_1', null],
  ['http://127.0.0.1:4000/?a=1', 'sb_publishable_1', null],
  ['http://127.0.0.1:4000', serviceKey, null],
])('verification backend %s with key %s gives %j', (url, anonKey, expected) => {
  expect(readReleaseE2eEndpoint({ getReleaseE2eEndpoint: () => ({ url, anonKey }) })).toEqual(expected);
});
