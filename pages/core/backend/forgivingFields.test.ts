import { expect, test } from 'vitest';
import { id, record } from '../values/replyFields.ts';
import { readableList, readablePart } from './forgivingFields.ts';
import { readReply } from './readReply.ts';

test('a row or a part that can’t be read takes nothing else away', () => {
  const row = { id: crypto.randomUUID() };
  const read = record({ rows: readableList(record({ id }), 2), part: readablePart(record({ id })) });
  expect(readReply(read, { rows: [{ id: 'none' }, row], part: { id: 7 } })).toEqual({ rows: [row], part: null });
  expect(readReply(read, {})).toEqual({ rows: [], part: null });
  expect(readReply(read, { rows: [row, row, row] })).toBeUndefined();
});
