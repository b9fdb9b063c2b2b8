/** What was said later than this, people of the demo world have read only if they answered to it. */
export function freshSince(): string {
  return new Date(Date.now() - 90 * 60_000).toISOString();
}
