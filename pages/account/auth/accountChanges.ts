import { createPasswordRecovery } from './mail/passwordRecovery.ts';
import { createVerificationLinks } from './mail/verificationLinks.ts';
import { createReauthentication } from './password/reauthentication.ts';
import type { AuthBackend } from './session/authBackend.ts';
import type { SignInQueue } from './session/signInQueue.ts';
import type { createSignIn } from './signIn/signIn.ts';
import { createSignUp } from './signUp/signUp.ts';

interface Surroundings extends Pick<ReturnType<typeof createSignIn>, 'completeSignIn'> {
  backend: AuthBackend;
  signIns: SignInQueue;
  now: () => number;
}

/** What people do once with their account, or after they have lost something. */
export const createAccountChanges = ({ backend, signIns, completeSignIn, now }: Surroundings) => ({
  ...createSignUp(backend, signIns),
  ...createVerificationLinks(backend, completeSignIn, now),
  ...createPasswordRecovery(backend, now),
  ...createReauthentication(backend),
});
