import { existsSync, globSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';

/** The part of Vitest's JSON report that is read here. */
interface Report {
  testResults: {
    name: string;
    status: string;
    message?: string;
    assertionResults: { status: string; fullName: string; failureMessages?: string[] }[];
  }[];
}

/** What came of the tests of one file. */
export interface TestFile {
  name: string;
  passed: number;
  failed: number;
  skipped: string[];
  /** Each failed test with its reason, in a line. */
  failures: string[];
}

/** What went wrong and where in the test, without the way there. */
function summarise(message: string): string {
  const [reason = '', ...stack] = message.split(/\n\s+at /);
  const place = stack.map(line => /[^/]+\.(?:test|e2e)\.tsx?:\d+/.exec(line)?.[0]).find(Boolean);
  return `${reason.replaceAll(/\s+/g, ' ').slice(0, 300)}${place ? ` (${place})` : ''}`;
}

/** A file that broke before its first test counts as one failed test. */
export function readTestReport(path: string): TestFile[] {
  const { testResults }: Report = existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : { testResults: [] };
  return testResults.map(({ name, status, message = '', assertionResults: tests }) => ({
    name,
    passed: tests.filter(test => test.status === 'passed').length,
    failed: tests.filter(test => test.status === 'failed').length || Number(status === 'failed'),
    skipped: tests.filter(test => !['passed', 'failed'].includes(test.status)).map(test => test.fullName),
    failures: [
      ...(status === 'failed' && !tests.length ? [summarise(message)] : []),
      ...tests
        .filter(test => test.status === 'failed')
        .map(({ fullName, failureMessages = [] }) => `${fullName}: ${failureMessages.map(summarise).join('; ')}`),
    ],
  }));
}

/** Files that hold tests but were not run: no project in `vitest.config.ts` includes them. */
export function forgottenTestFiles(root: string, run: string[]): string[] {
  return globSync('**/*.{ts,tsx,mts,js,mjs}', { cwd: root, exclude: ['**/node_modules', 'dist', '.data'] }).filter(
    file =>
      !run.includes(resolve(root, file)) &&
      /^(test|it|describe)\b.*\(/m.test(readFileSync(resolve(root, file), 'utf8')),
  );
}
