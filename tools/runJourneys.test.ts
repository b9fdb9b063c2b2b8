/*
 * Runs real Vitest processes on throwaway journeys in a temporary folder and checks how
 * `runJourneys` sorts the outcomes. The helper adds up the counts of all parts, first run and
 * second runs alike. Quiet is signalled by a file that the callback writes, so a journey can fail
 * before that and pass afterwards.
 */
import { mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { expect, test } from 'vitest';
import { runJourneys } from './runJourneys.ts';

const config = `export default {
  test: { projects: [{ test: { name: 'application', include: ['*.e2e.js'], globals: true } }] },
};`;
const steady = "test('steady', () => {});";
const broken = "test('broken', () => expect(1).toBe(2));";
const unsteady = `import { existsSync } from 'node:fs';
test('unsteady', () => {
  if (!existsSync('quiet')) throw new Error('What came too late.');
});`;

async function run(journeys: Record<string, string>) {
  const root = mkdtempSync(join(tmpdir(), 'journeys-'));
  try {
    // `runTests` starts Vitest by a path relative to the root, so the packages have to be found
    // there.
    symlinkSync(resolve('node_modules'), join(root, 'node_modules'));
    writeFileSync(join(root, 'vitest.config.js'), config);
    for (const [name, source] of Object.entries(journeys)) writeFileSync(join(root, `${name}.e2e.js`), source);
    const { parts, unsteady } = await runJourneys(async () => writeFileSync(join(root, 'quiet'), ''), root);
    const tests = parts.flatMap(({ files }) => files);
    const count = (outcome: 'passed' | 'failed') => tests.reduce((sum, file) => sum + file[outcome], 0);
    return {
      passed: count('passed'),
      failed: count('failed'),
      unsteady: unsteady.flatMap(({ failures }) => failures),
      output: parts.map(part => part.output).join(),
    };
  } finally {
    rmSync(root, { recursive: true });
  }
}

test('a journey that fails among others and passes once all is quiet is unsteady; one that fails twice has failed', async () => {
  // The first run leaves 1 passed; alone, `broken` fails again and `unsteady` passes, which makes
  // 2 and 1.
  const outcome = await run({ steady, broken, unsteady });
  expect(outcome).toMatchObject({ passed: 2, failed: 1, unsteady: ['unsteady: Error: What came too late.'] });
  expect(outcome.output).toContain('What came too late.');
}, 300_000);

test('when many fail, none gets a second run', async () => {
  // Four failed files exceed the limit of three, so the callback never writes `quiet`.
  const outcome = await run({ unsteady, one: broken, two: broken, three: broken });
  expect(outcome).toMatchObject({ passed: 0, failed: 4, unsteady: [] });
}, 300_000);
