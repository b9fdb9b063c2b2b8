import { existsSync, globSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';

/** The part of Vitest's JSON report that is read here. */
interface Report {
  testResults: { name: string; status: string; assertionResults: { status: string; fullName: string }[] }[];
}

/** A file that broke before its first test counts as one failed test. */
export function readTestReport(file: string) {
  const { testResults }: Report = existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : { testResults: [] };
  const tests = testResults.flatMap(({ name, status, assertionResults }) =>
    status === 'failed' && !assertionResults.some(test => test.status === 'failed')
      ? [...assertionResults, { status, fullName: name }]
      : assertionResults,
  );
  return {
    passed: tests.filter(test => test.status === 'passed').length,
    failed: tests.filter(test => test.status === 'failed').length,
    skipped: tests.filter(test => !['passed', 'failed'].includes(test.status)).map(test => test.fullName),
    files: testResults.map(({ name }) => name),
  };
}

/** Files that hold tests but were not run: no project in `vitest.config.ts` includes them. */
export function forgottenTestFiles(root: string, run: string[]): string[] {
  return globSync('**/*.{ts,tsx,mts,js,mjs}', { cwd: root, exclude: ['**/node_modules', 'dist', '.data'] }).filter(
    file =>
      !run.includes(resolve(root, file)) &&
      /^(test|it|describe)\b.*\(/m.test(readFileSync(resolve(root, file), 'utf8')),
  );
}
