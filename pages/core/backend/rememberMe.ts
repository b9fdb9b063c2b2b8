import { localPageStorage } from '../storage/pageStorage.ts';

export type RememberMeKey = 'zuvan.auth.rememberMe' | 'zuvan.account.rememberMe';

/** People stay signed in unless they say otherwise. */
export const readRememberMePreference = (key: RememberMeKey): boolean => localPageStorage.read(key) !== 'false';

/** The sign-in screen stores the choice before it signs in. */
export function setRememberMePreference(remember: boolean): void {
  localPageStorage.write('zuvan.auth.rememberMe', String(remember));
}
