import { spawn } from 'node:child_process';
import { constants, setPriority } from 'node:os';
import { join } from 'node:path';
import { readTestReport, type TestFile } from './testReport.ts';

export const reports = 'dist/tests';

/** One part of the check, and what came of it. */
export interface Part {
  name: string;
  isPassed: boolean;
  /** Empty for parts that aren't tests. */
  files: TestFile[];
  /** Nothing when it passed. */
  output: string;
}

interface Manner {
  root?: string;
  /** Takes the cores that the others leave idle. */
  isPatient?: boolean;
}

const env = { ...process.env, [process.stdout.isTTY ? 'FORCE_COLOR' : 'NO_COLOR']: '1' };

export async function runPart(
  name: string,
  parameters: string[],
  { root = '.', isPatient = false }: Manner = {},
): Promise<Part> {
  const start = performance.now();
  const check = spawn(process.execPath, parameters, { stdio: ['ignore', 'pipe', 'pipe'], env, cwd: root });
  if (isPatient && check.pid) setPriority(check.pid, constants.priority.PRIORITY_BELOW_NORMAL);
  const output: Buffer[] = [];
  for (const stream of [check.stdout, check.stderr]) stream.on('data', part => output.push(part));
  const code = await new Promise<number | null>(done => check.once('close', done));
  const isPassed = code === 0;
  console.log(`${isPassed ? 'passed' : 'FAILED'} ${name} (${((performance.now() - start) / 1000).toFixed(1)} s)`);
  return {
    name,
    isPassed,
    files: readTestReport(join(root, reports, `${name}.json`)),
    output: isPassed ? '' : `\n=== ${name}\n${Buffer.concat(output)}`,
  };
}

/** `choice` names projects or files, as Vitest wants them. */
export const runTests = (name: string, choice: string[], manner?: Manner): Promise<Part> =>
  runPart(
    name,
    [
      'node_modules/vitest/vitest.mjs',
      'run',
      ...choice,
      '--reporter=minimal',
      '--reporter=json',
      `--outputFile=${reports}/${name}.json`,
    ],
    manner,
  );
