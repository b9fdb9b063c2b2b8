/**
 * The system whose key store keeps the secrets. A developer's launch may name another one than it runs on, if its own
 * key store is as good.
 */
export const resolveKeyStorePlatform = (isPackaged: boolean, { ZUVAN_KEY_STORE }: NodeJS.ProcessEnv): string =>
  (!isPackaged && ZUVAN_KEY_STORE) || process.platform;
