/** Under this key the client keeps its session, and after it the lock is named. */
export const getAuthStorageKey = (backendUrl: string): string =>
  `sb-${new URL(backendUrl).hostname.split('.')[0]}-auth-token`;
