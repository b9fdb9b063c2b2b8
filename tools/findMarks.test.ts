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
  [`const describe = () => ({ id, ...beyond({ mood, ...rest }) });`, '`mood` and more in replies'],
  [`const describe = () => ({ ...beyondAs({ mood }, 'glad', 'sad') });`, '`glad`, `sad` as `mood` in replies'],
  [`const describe = () => ({ ...beyondAs({ mood: 'glad' }) });`, '`glad` as `mood` in replies'],
  [
    `const describe = () => beyond({ mood });
     const read = () => describe();
     export const list_notes = rpc({}, () => [read()]);
     export const showNote = fn<Call>('show-note', () => read());`,
    '`mood` in replies of `list_notes`, `show-note`',
  ],
  [
    `function tell() { notify({ safe_metadata: { ...beyond({ mood }) } }); }`,
    '`mood` within `safe_metadata` of `notifications`',
  ],
  [`export const write_note = rpc({ tone: text.beyondAs('loud') }, run);`, '`loud` as `tone` of `write_note`'],
  [
    `const more = { look: { size: ['huge'] } } as const;
     export const write_note = rpc({ note: json().beyondIn(more) }, run);`,
    '`huge` as `size` within `look` within `note` of `write_note`',
  ],
  [`export const send = fn('send', run, { beyondIn: { mood: true } });`, '`mood` within the body of `send`'],
  [
    `function refuse() { fail('LATE', '40001', { isBeyond: true }); }
     export const write_note = rpc({}, () => refuse());`,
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
