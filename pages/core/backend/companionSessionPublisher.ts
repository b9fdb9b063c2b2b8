import type { AuthSession } from './authSession.ts';

/** Lends the main window's session to companion windows while its component lives. */
export declare function useCompanionSessionPublisher(session: AuthSession | null): void;
