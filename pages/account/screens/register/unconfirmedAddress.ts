import { localPageStorage } from '#core/storage/pageStorage.ts';

const key = 'zuvan.auth.unconfirmedEmail';

/**
 * The address that was registered last on this device, until somebody is signed in. Not every service tells an address
 * that waits for its confirmation from a wrong password. It is only compared: others may sit at this computer by then.
 */
export const unconfirmedAddress = {
  keep: (email: string) => localPageStorage.write(key, email.toLowerCase()),
  is: (identifier: string) => localPageStorage.read(key) === identifier.toLowerCase(),
  forget: () => localPageStorage.remove(key),
};
