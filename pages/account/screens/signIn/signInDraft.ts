import { readRememberMePreference, setRememberMePreference } from '#core/backend/rememberMe.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';

/** What somebody has typed to sign in. */
export interface SignInDraft {
  readonly identifier: string;
  readonly password: string;
  readonly remember: boolean;
  /** Somebody has signed in on this computer before. */
  readonly isReturning: boolean;
}

const identifierKey = 'zuvan.auth.rememberedEmail';

/** Begins with the name or address that was last signed in with, if it was to be kept. */
export function beginSignIn(): SignInDraft {
  const identifier = localPageStorage.read(identifierKey) ?? '';
  return {
    identifier,
    password: '',
    remember: readRememberMePreference('zuvan.auth.rememberMe'),
    isReturning: identifier !== '',
  };
}

export function rememberSignIn({ identifier, remember }: SignInDraft): void {
  setRememberMePreference(remember);
  if (remember) localPageStorage.write(identifierKey, identifier.trim());
  else localPageStorage.remove(identifierKey);
}
