import type { DemoSession } from '#core/demo/demoSession.ts';
import { refuse } from '../authErrorMap.ts';
import type { AuthEvent, AuthService } from '../authService.ts';

/** What differs while the pages run on demo data: one account, and nothing leaves the page. */
export const createDemoAuth = (demo: DemoSession) =>
  ({
    async signInWithEmailPassword(identifier, password) {
      const name = identifier.trim().toLowerCase();
      if (!name || !password) return refuse('AUTH_INVALID_INPUT', 'Email and password are required.');
      const session = demo.signIn(name, password);
      return session
        ? { ok: true, data: { kind: 'session', session } }
        : refuse('AUTH_INVALID_CREDENTIALS', 'Use the dedicated Corvela demo account credentials.');
    },
    getCurrentSession: async () => ({ ok: true, data: demo.getSession() }),
    getPendingChallenge: async () => ({ ok: true, data: null }),
    async signOut() {
      demo.signOut();
      return { ok: true, data: undefined };
    },
    onAuthStateChange: listener => demo.subscribe((event, session) => listener(event as AuthEvent, session)),
    signUpWithEmailPassword: async () =>
      refuse('AUTH_DISABLED', 'The demo environment only permits the dedicated demo account.'),
    requestPasswordReset: async () => ({
      ok: true,
      data: { provider: 'mock', message: 'Demo account credentials are provided with the local demo launcher.' },
    }),
  }) satisfies Partial<AuthService>;
