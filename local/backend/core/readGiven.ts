/** What a client has sent as the pages themselves read it; undefined if it isn't as agreed. */
export function readGiven<Value>(read: (value: unknown, path: string) => Value, given: unknown): Value | undefined {
  try {
    return read(given, 'given');
  } catch {
    return undefined;
  }
}
