import type { AuthSession, AuthUser } from '../backend/authSession.ts';

export interface DemoSession {
  isEnabled(): boolean;
  /** Null for any but the demo account. */
  signIn(email: string, password: string): AuthSession | null;
  getSession(): AuthSession | null;
  getUser(): AuthUser | null;
  signOut(): void;
  subscribe(listener: (event: string, session: AuthSession | null) => void): () => void;
}

export declare const demoSession: DemoSession;
