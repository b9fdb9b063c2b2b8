import { readReply } from '#core/backend/readReply.ts';
import type { Field } from '#core/values/replyFields.ts';

/** The rows of a list that can be read. The others are left out, and the log learns of them. */
export const readableList =
  <Row extends object>(row: Field<Row>): Field<readonly Row[]> =>
  (value, path) => {
    if (!Array.isArray(value)) throw new TypeError(`${path} should be a list`);
    return value.flatMap(one => readReply(row, one) ?? []);
  };
