import { localPageStorage } from '#core/storage/pageStorage.ts';

const key = 'zuvan.registration.device.v1';
const form = /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/;

/** Kept for pages whose storage refuses it. */
let made: string | undefined;

/** The same for every registration on this installation. */
export function getRegistrationDeviceId(): string {
  const stored = localPageStorage.read(key);
  if (stored && form.test(stored)) return stored;
  made ??= crypto.randomUUID();
  localPageStorage.write(key, made);
  return made;
}
