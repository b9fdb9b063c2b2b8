import { service } from '../kernel/service.ts';

/** Provided by the account: ends the person's session on this device. Answers whether that could be done. */
export const signOut = service<() => Promise<boolean>>('signOut', async () => false);
