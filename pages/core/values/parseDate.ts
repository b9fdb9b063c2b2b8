/** Reads a date or an ISO 8601 text. Everything else is null, also what `Date` would make a date of somehow. */
export function parseDate(value: unknown): Date | null {
  const isText = typeof value === 'string' && /^\d{4}-\d\d-\d\d/.test(value);
  const date = isText || value instanceof Date ? new Date(value) : null;
  return date && !Number.isNaN(date.getTime()) ? date : null;
}
