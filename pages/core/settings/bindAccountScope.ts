/**
 * Gives settings and private data their owner. The application calls it at every change of the signed-in account, with
 * the session's `authSessionKey`, and with null after a sign-out.
 */
export declare function bindAccountScope(subjectId: string | null, occurrenceKey: string | null): void;
