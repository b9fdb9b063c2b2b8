import { expect, test } from 'vitest';
import { releaseE2eRendererArguments, startupRecoveryArgument } from '../verification/releaseE2eArguments.ts';
import type { ReleaseE2eDecision } from '../verification/releaseE2eLaunch.ts';
import { readSchemaCompatLaunch, schemaCompatRendererArguments } from '../verification/schemaCompatLaunch.ts';
import { createVerificationReaders } from './verificationReaders.ts';

type Environment = Record<string, string | undefined>;

const url = 'http://127.0.0.1:55421';
const anonKey = 'sb_publishable_local';
const accepted: ReleaseE2eDecision = {
  active: true,
  ok: true,
  code: 'TEST_ONLY_LOOPBACK',
  url,
  origin: url,
  anonKey,
};
const accounts = {
  ZUVAN_E2E_FIXTURE_EMAIL: ' PR17-Ada@test.corvela.example',
  ZUVAN_E2E_FIXTURE_PASSWORD: 'twelve-signs',
  ZUVAN_E2E_OTHER_USER_ID: '0A000000-0000-4000-8000-000000000001',
  ZUVAN_E2E_OUTSIDER_USER_ID: '0a000000-0000-4000-8000-000000000002',
};

/** What the page learns from the arguments that the host gives it. */
function read(argv: string[], env: Environment = {}) {
  const readers = createVerificationReaders(argv, env);
  return {
    endpoint: readers.getReleaseE2eEndpoint(),
    fixture: readers.getReleaseE2eFixture(),
    startupRecovery: readers.getFinalE2eFlags().startupRecovery,
    launch: readers.getSchemaCompatLaunch(),
  };
}

const none = { endpoint: null, fixture: null, startupRecovery: false, launch: { mode: 'production' } };

test('a normal launch has nothing to tell', () => {
  const decision: ReleaseE2eDecision = { active: false, ok: true, code: 'PRODUCTION_DEFAULT' };
  expect(read([...releaseE2eRendererArguments(decision, accounts), startupRecoveryArgument])).toEqual(none);
});

test('a release run brings the page its backend and its accounts', () => {
  const argv = [...releaseE2eRendererArguments(accepted, accounts), startupRecoveryArgument];
  expect(read(argv)).toEqual({
    ...none,
    endpoint: { url, anonKey },
    fixture: {
      email: 'pr17-ada@test.corvela.example',
      password: 'twelve-signs',
      otherUserId: '0a000000-0000-4000-8000-000000000001',
      outsiderUserId: '0a000000-0000-4000-8000-000000000002',
    },
    startupRecovery: true,
  });
  expect(read([...argv, '--zuvan-release-e2e-url=https://elsewhere.example'])).toEqual(none);
});

test.each<[decision: ReleaseE2eDecision, env: Environment]>([
  [{ ...accepted, ownerReview: true }, accounts],
  [accepted, { ...accounts, ZUVAN_E2E_FIXTURE_EMAIL: 'pr17-ada@corvela.example' }],
  [accepted, { ...accounts, ZUVAN_E2E_FIXTURE_EMAIL: 'e2e-temp-0123456789ab-c@test.corvela.example' }],
  [accepted, { ...accounts, ZUVAN_E2E_FIXTURE_PASSWORD: 'eleven-sign' }],
  [accepted, { ...accounts, ZUVAN_E2E_FIXTURE_PASSWORD: 'with=twelve-signs' }],
  [accepted, { ...accounts, ZUVAN_E2E_OUTSIDER_USER_ID: undefined }],
])('no accounts for %j with %j', (decision, env) => {
  const argv = releaseE2eRendererArguments(decision, env);
  expect(argv).toHaveLength(2);
  expect(read(argv)).toEqual({ ...none, endpoint: { url, anonKey } });
});

const smoke = {
  ZUVAN_RUNTIME_SMOKE: '1',
  ZUVAN_USER_DATA_DIR: '/ci/artifacts/qa71-harness-probe/first',
  ZUVAN_LOCAL_SCHEMA_COMPAT_URL: `${url}/`,
  ZUVAN_LOCAL_SCHEMA_COMPAT_ANON: anonKey,
};
const unconfigured = { mode: 'local-smoke-unconfigured' };

test.each<[env: Environment, launch: object]>([
  [smoke, { mode: 'local-smoke', url, anonKey }],
  [{ ...smoke, ZUVAN_RUNTIME_SMOKE: undefined }, { mode: 'production' }],
  [{ ...smoke, ZUVAN_USER_DATA_DIR: '/home/ada/.config/Zuvan' }, unconfigured],
  [{ ...smoke, ZUVAN_LOCAL_SCHEMA_COMPAT_URL: 'http://localhost:55421' }, unconfigured],
  [{ ...smoke, ZUVAN_LOCAL_SCHEMA_COMPAT_ANON: 'service_role' }, unconfigured],
])('%j makes the smoke launch %j', (env, launch) => {
  expect(read([], env)).toEqual({ ...none, launch });
});

test('the smoke launch reaches a page whose environment lacks it', () => {
  const decision = readSchemaCompatLaunch({
    argv: [],
    smokeMode: '1',
    userDataPath: smoke.ZUVAN_USER_DATA_DIR,
    supabaseUrl: url,
    anonKey,
  });
  if (decision.mode !== 'local-smoke') throw new Error('refused');
  const argv = schemaCompatRendererArguments(decision, smoke.ZUVAN_USER_DATA_DIR);
  expect(read(argv).launch).toEqual({ mode: 'local-smoke', url, anonKey });
  expect(read(argv.with(0, '--pr16-smoke-token=other')).launch).toEqual({ mode: 'production' });
});
