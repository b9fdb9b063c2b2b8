import { globSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

/** What tells people something: a toast, a notice, the state behind one. */
const telling = /\b(pushToast|onNotice|onProblem|set(Notice|Problem|Refusal|Fault|Error))\(/;
const message = /\b\w*(answer|error|failure|refusal|result|cause|outcome)\w*\??\.message\b/i;

/** Where a screen, or code that speaks to people, says what a failure says to the log. */
const findShown = (file: string, source: string) =>
  source.split('\n').filter(line => message.test(line) && (file.endsWith('.tsx') || telling.test(line)));

test.each([
  ['Card.tsx', '<p>{error.message}</p>', 1],
  ['Card.tsx', 'title={`Sorry: $' + '{answer.error?.message}`}', 1],
  ['vote.ts', "pushToast(String(answer.error.message), 'error');", 1],
  ['vote.ts', 'return failure(code, error.message);', 0],
  ['Card.tsx', '<MessageBody message={row.message} />', 0],
])('%s with %s', (file, line, found) => expect(findShown(file, line)).toHaveLength(found));

test('nobody reads the sentence of a failure that is meant for the log', () => {
  const files = globSync('pages/**/*.{ts,tsx}', { exclude: ['**/*.test.*', '**/*.kit.tsx'] });
  expect(files.length).toBeGreaterThan(1_000);
  const shown = files.flatMap(file =>
    findShown(file, readFileSync(file, 'utf8')).map(line => `${file}: ${line.trim()}`),
  );
  expect(shown).toEqual([]);
});
