export const admin = {
  'panel.checkingAccess': 'Checking access…',
  'panel.name': 'Admin panel',
  'panel.open': 'Open admin panel',
  'panel.openTitle': 'Open the operations center',
  'panel.operationsCenter': 'Operations center',
  'verificationQueue.decisionReason': 'Private decision reason (at least 10 characters)',
  'verificationQueue.empty': 'No requests are waiting.',
  'verificationQueue.loadFailed': 'Could not load the verification queue.',
  'verificationQueue.loading': 'Loading requests…',
  'verificationQueue.noReason': 'No reason given',
  'verificationQueue.private': 'Only reviewers can see these requests.',
  'verificationQueue.reject': 'Decline request',
  'verificationQueue.restricted': 'You don’t have access to verification requests.',
  'verificationQueue.saved': 'Decision saved',
  'verificationQueue.saveFailed': 'Could not save the review decision.',
  'verificationQueue.title': 'Verification requests',
} as const;

declare module '../../catalogues/english.ts' {
  interface English {
    readonly admin: typeof admin;
  }
}
