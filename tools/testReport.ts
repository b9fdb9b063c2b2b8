import { existsSync, globSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';

/** The part of Vitest's JSON report that is read here. */
interface Report {
  testResults: { name: string; status: string; assertionResults: { status: string; fullName: string }[] }[];
}

/** What came of the tests of one file. */
export interface TestFile {
  name: string;
  passed: number;
  failed: number;
  skipped: string[];
}

/** A file that broke before its first test counts as one failed test. */
export function readTestReport(path: string): TestFile[] {
  const { testResults }: Report = existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : { testResults: [] };
  return testResults.map(({ name, status, assertionResults: tests }) => ({
    name,
    passed: tests.filter(test => test.status === 'passed').length,
    failed: tests.filter(test => test.status === 'failed').length || Number(status === 'failed'),
    skipped: tests.filter(test => !['passed', 'failed'].includes(test.status)).map(test => test.fullName),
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
