import { basename, relative, resolve } from 'node:path';
import { type Part, runTests } from './runPart.ts';
import type { TestFile } from './testReport.ts';

/** When more files fail, it isn't chance. */
const mostSecondRuns = 3;

/**
 * Runs the journeys. A few files that fail run once more, each alone, as soon as nothing else runs on the machine. What
 * passes then is unsteady: it counts as passed, but has to be mended, as faults that people meet can look like that.
 */
export async function runJourneys(
  untilQuiet: () => Promise<unknown>,
  root = '.',
): Promise<{ parts: Part[]; unsteady: TestFile[] }> {
  const project = '--project=application';
  const first = await runTests('application', [project], { root });
  const failed = first.files.filter(file => file.failed);
  if (!failed.length || failed.length > mostSecondRuns) return { parts: [first], unsteady: [] };

  const parts = [{ ...first, isPassed: true, files: first.files.filter(file => !file.failed) }];
  const unsteady: TestFile[] = [];
  await untilQuiet();
  for (const first of failed) {
    const file = relative(resolve(root), first.name);
    const second = await runTests(`${basename(file)} again`, [project, file], { root });
    parts.push(second);
    if (second.isPassed) unsteady.push(first);
  }
  return { parts, unsteady };
}
