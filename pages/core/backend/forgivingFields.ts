import { type Field, list } from '../values/replyFields.ts';
import { readReply } from './readReply.ts';

/** A part that is worth nothing by itself: what can't be read counts as nothing. The log learns of it. */
export const readablePart =
  <Value>(read: Field<Value>): Field<Value | null> =>
  value =>
    value === null || value === undefined ? null : (readReply(read, value) ?? null);

/** Leaves out the rows that can't be read, as the others are worth showing without them. No list is an empty one. */
export const readableList = <Value>(read: Field<Value>, most = 1_000): Field<readonly Value[]> => {
  const rows = list(row => readReply(read, row), most);
  return (value, path) => rows(value ?? [], path).filter(row => row !== undefined);
};
