import { execFile } from 'node:child_process';
import { promisify } from 'node:util';
import { test } from 'vitest';

test('the backend starts in plain Node, where pages have no settings of a build', async () => {
  const load = "import('./local/backend/core/loadModules.ts').then(it => it.loadModules('local/backend/modules'))";
  await promisify(execFile)(process.execPath, ['--input-type=module', '--eval', `await ${load}`]);
});
