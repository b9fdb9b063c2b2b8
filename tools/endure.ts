import { spawnSync } from 'node:child_process';
import { build } from './build.ts';

/** Journeys that are short in `npm test`; see `local/journeys/isFullLength.ts`. */
const journeys = ['lostConnections', 'voiceConnections', 'vanishing', 'crashes', 'eveningSaturday'];

await build();
const { status } = spawnSync(
  process.execPath,
  ['node_modules/vitest/vitest.mjs', 'run', ...journeys.map(name => `local/journeys/${name}.e2e.ts`)],
  { stdio: 'inherit', env: { ...process.env, JOURNEYS: 'full' } },
);
process.exitCode = status ?? 1;
