export const account = {
  'linking.AUTH_IDENTITY_ALREADY_LINKED': 'This account is already linked to a Corvela account.',
  'linking.AUTH_LINKING_DISABLED': 'Account linking is currently disabled. Try again later.',
  'linking.AUTH_NETWORK_ERROR': 'Check your connection and try again.',
  'linking.AUTH_RATE_LIMITED': 'Too many attempts. Wait a moment and try again.',
  'linking.AUTH_SESSION_FAILED': 'Your session expired. Sign in again.',
  'linking.connecting': 'Finish connecting the account in your browser.',
  'linking.disconnected': 'The account was disconnected.',
  'linking.failure': 'Could not start account linking. Try again.',
  'linking.unavailable': 'Currently unavailable',
  'phone.optional': 'Recommended for account security. You can skip this step and return to it in Settings.',
  'phone.optionalSettings': 'Recommended for account security. This step is optional.',
  'phone.title': 'Phone verification',
  'phone.unavailable': 'Phone verification is currently unavailable.',
  'quickLock.body':
    'Your desktop session is still active, but chat content is hidden until you unlock this local view.',
  'quickLock.eyebrow': 'Quick lock',
  'quickLock.password': 'Account password',
  'quickLock.title': 'Corvela is locked',
  'quickLock.unlock': 'Unlock locally',
  'quickLock.wrongPassword': 'This password is wrong.',
  'sessions.confirmOthers': 'Sign out all other sessions on this account?',
  'sessions.current': 'Current session',
  'sessions.desktop': 'Desktop app',
  'sessions.empty': 'There are no open sessions.',
  'sessions.end': 'Sign out',
  'sessions.ended': 'Session sign-out completed.',
  'sessions.endFailed': 'The session could not be closed. Refresh the list and try again.',
  'sessions.endOthers': 'Sign out all others',
  'sessions.intro': 'Review the devices signed in to your account.',
  'sessions.lastUsed': 'Last used',
  'sessions.loadFailed': 'Sessions could not be loaded. Try again.',
  'sessions.loading': 'Loading sessions…',
  'sessions.retry': 'Try again',
  'sessions.title': 'Open sessions',
  'sessions.unknownBrowser': 'Browser unknown',
  'sessions.unknownDevice': 'Device unknown',
  'sessions.web': 'Web',
} as const;

declare module '../../catalogues/english.ts' {
  interface English {
    readonly account: typeof account;
  }
}
