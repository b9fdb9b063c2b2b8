/** Tells one sign-in from every other: the JSON text of issuer, user id and session id. */
export type AuthSessionBindingKey = string;

export interface SessionWithToken {
  user: { id: string };
  access_token: string;
}

/** Work that belongs to an account captures this key before it waits and compares it afterwards. */
export declare function getAuthSessionBindingKey(session: SessionWithToken): AuthSessionBindingKey | null;

/** `userId:sessionId`. Never compare it with a binding key. */
export declare function getAccountSessionKey(session: SessionWithToken | null | undefined): string | null;
