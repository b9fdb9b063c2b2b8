/** The place behind a community in the order in which they were founded. */
export interface CommunityPageCursor {
  readonly createdAt: string;
  readonly id: string;
}

const id = /^[\da-f]{8}-[\da-f]{4}-[1-8][\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/i;
const time = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(?:\.(\d{1,6}))?(?:Z|[+-]\d\d:\d\d)$/;

export const isPageCursor = (cursor: CommunityPageCursor): boolean =>
  id.test(cursor.id) && time.test(cursor.createdAt) && !Number.isNaN(Date.parse(cursor.createdAt));

/** Whether one place lies strictly before another. Postgres counts microseconds, `Date` only milliseconds. */
export function isBefore(one: CommunityPageCursor, other: CommunityPageCursor): boolean {
  const difference = microseconds(one) - microseconds(other);
  return difference < 0 || (difference === 0 && one.id.toLowerCase() < other.id.toLowerCase());
}

function microseconds({ createdAt }: CommunityPageCursor): number {
  const fraction = time.exec(createdAt)?.[1] ?? '';
  return Date.parse(createdAt) * 1_000 + Number(fraction.padEnd(6, '0').slice(3));
}
