/*
 * Writes a small report and a few source files to a temporary folder, then reads them back through
 * both functions. The names that `readTestReport` returns serve as the list of files that ran, so
 * another file with tests counts as forgotten.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { forgottenTestFiles, readTestReport } from './testReport.ts';

test('counts tests, broken files and forgotten files', () => {
  const root = mkdtempSync(join(tmpdir(), 'test-report-'));
  try {
    for (const file of ['run.test.ts', 'broken.test.ts', 'forgotten.tests.ts'])
      writeFileSync(join(root, file), "test('a', () => {})");
    // Here `test(` stands in the middle of a line, whereas the search wants it at the start.
    writeFileSync(join(root, 'product.ts'), 'export const latest = /^a/.test(name)');
    // The length of the status serves as line number, so `failed` gives 6. The frame in `wait.ts`
    // is passed over, as its name isn't that of a test.
    const assertionResults = ['passed', 'failed', 'skipped'].map(status => ({
      status,
      fullName: status,
      failureMessages: [
        `Error: late\n  by far\n    at wait (/a/wait.ts:3:4)\n    at /a/b/run.test.ts:${status.length}:7`,
      ],
    }));
    const report = {
      testResults: [
        { name: join(root, 'run.test.ts'), status: 'failed', assertionResults },
        { name: join(root, 'broken.test.ts'), status: 'failed', assertionResults: [], message: 'No such module' },
      ],
    };
    writeFileSync(join(root, 'report.json'), JSON.stringify(report));
    const files = readTestReport(join(root, 'report.json'));
    expect(files).toMatchObject([
      { passed: 1, failed: 1, skipped: ['skipped'], failures: ['failed: Error: late by far (run.test.ts:6)'] },
      { passed: 0, failed: 1, skipped: [], failures: ['No such module'] },
    ]);
    const names = files.map(({ name }) => name);
    expect(forgottenTestFiles(root, names)).toEqual(['forgotten.tests.ts']);
  } finally {
    rmSync(root, { recursive: true });
  }
});
