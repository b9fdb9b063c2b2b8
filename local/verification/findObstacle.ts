import { freePort } from '../shell/freePort.ts';

/** The only port at which an installed build accepts a backend for all of its runs. */
export const verificationPort = 55421;

/** Why the application can't be verified now. Whoever has it open uses the same port. */
export async function findObstacle(): Promise<string | undefined> {
  if ((await freePort(verificationPort)) === verificationPort) return undefined;
  return `The packed application isn't verified, as port ${verificationPort} is taken. End "npm start" for "npm run verify".`;
}
