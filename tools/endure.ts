import { spawnSync } from 'node:child_process';
import { globSync, readFileSync } from 'node:fs';
import { build } from './build.ts';

/** Journeys that are short in `npm test`; see `local/journeys/isFullLength.ts`. */
const journeys = globSync('local/journeys/*.e2e.ts').filter(file =>
  readFileSync(file, 'utf8').includes('isFullLength'),
);

await build();
const { status } = spawnSync(process.execPath, ['node_modules/vitest/vitest.mjs', 'run', ...journeys], {
  stdio: 'inherit',
  env: { ...process.env, JOURNEYS: 'full' },
});
process.exitCode = status ?? 1;
