import { resolve } from 'node:path';
import { expect, test } from 'vitest';
import { resolveIsolatedE2EInstanceId, resolveUserDataPathOverride } from './launch.ts';

test.each([
  [['--user-data-dir= /data/a '], undefined, '/data/a'],
  [['--user-data-dir=/data/a'], '/data/b', '/data/b'],
  [['--user-data-dir=data/a'], '  ', resolve('data/a')],
  [['--user-data-dir='], '  ', undefined],
])('%j and %j give the folder %s', (parameters, ZUVAN_USER_DATA_DIR, folder) => {
  expect(resolveUserDataPathOverride(parameters, { ZUVAN_USER_DATA_DIR })).toBe(folder);
});

test.each([
  [' CI-run-0042 ', 'ci-run-0042'],
  ['abc', undefined],
  ['-ci-run-0042', undefined],
])('%j gives the instance %s', (ZUVAN_E2E_INSTANCE_ID, id) => {
  expect(resolveIsolatedE2EInstanceId({ ZUVAN_E2E_INSTANCE_ID })).toBe(id);
});
