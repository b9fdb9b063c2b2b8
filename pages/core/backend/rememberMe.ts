export type RememberMeKey = 'zuvan.auth.rememberMe' | 'zuvan.account.rememberMe';

export declare function readRememberMePreference(key: RememberMeKey): boolean;

/** The sign-in screen stores the choice before it signs in. */
export declare function setRememberMePreference(remember: boolean): void;
