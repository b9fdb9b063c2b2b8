import { isRecord } from '#core/values/isRecord.ts';

export const rateLimitMessage = 'Too many attempts. Please wait and try again.';

/** Whether the backend refused a request because too many came. Takes what any of its services or functions answered. */
export function isRateLimitError(error: unknown): boolean {
  if (!isRecord(error)) return false;
  const { status, statusCode, code, message } = error;
  return (
    [status, statusCode, code].some(value => Number(value) === 429) ||
    /rate[_ -]?limit|too many requests/i.test(`${code} ${message}`)
  );
}
