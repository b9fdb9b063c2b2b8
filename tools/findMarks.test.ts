import ts from 'typescript';
import { expect, test } from 'vitest';
import { findMarks } from './findMarks.ts';

const columns = new Map([
  ['notes', ['id', 'mood']],
  ['write_note', ['note', 'tone']],
]);

test.each([
  [`export const notes = table({ id, mood: text.null.beyond });`, '`mood` of `notes`'],
  [`export const notes = beyond(table({ id, mood: text }));`, 'table `notes` (id, mood)'],
  [`export const whisper = beyond(fn('whisper-it', () => 'psst'));`, 'function `whisper-it`'],
  [`const describe = () => ({ id, ...beyond({ mood, ...rest }) });`, 'in replies: `mood`, all of `rest`'],
  [`const describe = () => ({ ...beyondAs({ mood }, 'glad', 'sad') });`, 'in replies: `glad`, `sad` as `mood`'],
  [`const describe = () => ({ ...beyondAs({ mood: 'glad' }) });`, 'in replies: `glad` as `mood`'],
  [`export const write_note = rpc({ tone: text.beyondAs('loud') }, run);`, '`loud` as `tone` of `write_note`'],
  [
    `const more = { look: { size: ['huge'] } } as const;
     export const write_note = rpc({ note: json().beyondIn(more) }, run);`,
    '`huge` as `size` within `look` within `note` of `write_note`',
  ],
  [`export const send = fn('send', run, { beyondIn: { mood: true } });`, '`mood` within the body of `send`'],
  [
    `export const write_note = rpc({}, () => fail('LATE', '40001', { isBeyond: true }));`,
    'refusal `LATE` of `write_note`',
  ],
])('%s', (source, name) => {
  const file = ts.createSourceFile('notes.ts', source, ts.ScriptTarget.Latest, true);
  expect(findMarks(file, columns)).toEqual([{ name, without: undefined }]);
});

test('the nearest comment says what people meet without it', () => {
  const source = `
    /** All notes. Without it nobody keeps any. They last. */
    export const notes = beyond(table({
      id,
      // Without it
      // they are all alike.
      mood: text.beyond,
    }));`;
  const file = ts.createSourceFile('notes.ts', source, ts.ScriptTarget.Latest, true);
  expect(findMarks(file, columns).map(({ without }) => without)).toEqual([
    'Without it nobody keeps any.',
    'Without it they are all alike.',
  ]);
});
