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
  'phone.recommended': 'Recommended for account security. This step is optional.',
  'phone.recommendedLater': 'Recommended for account security. You can skip this step and return to it in Settings.',
  'phone.title': 'Phone verification',
  'phone.unavailable': 'Phone verification is currently unavailable.',
  'quickLock.body':
    'Your desktop session is still active, but chat content is hidden until you unlock this local view.',
  'quickLock.eyebrow': 'Quick lock',
  'quickLock.noPassword': 'No password? Log out, then sign in again as usual.',
  'quickLock.password': 'Account password',
  'quickLock.title': 'Corvela is locked',
  'quickLock.unlock': 'Unlock locally',
  'quickLock.wrongPassword': 'This password is wrong.',
  'refusal.EXPORT_EXPIRED': 'Request a fresh data export before downloading.',
  'refusal.EXPORT_FAILED': 'Corvela could not validate and generate your data export.',
  'refusal.OWNED_COMMUNITIES': 'First hand over the communities you own.',
  'sessions.confirmOthers': 'Sign out all other sessions on this account?',
  'sessions.current': 'Current session',
  'sessions.desktop': 'Desktop app',
  'sessions.empty': 'There are no open sessions.',
  'sessions.end': 'Sign out',
  'sessions.ended': 'Session sign-out completed.',
  'sessions.endedLater': 'All others are signed out. Where Corvela is still open, it may take a while to notice.',
  'sessions.endFailed': 'The session could not be closed. Refresh the list and try again.',
  'sessions.endOthers': 'Sign out all others',
  'sessions.intro': 'Review the devices signed in to your account.',
  'sessions.lastUsed': 'Last used',
  'sessions.loadFailed': 'Sessions could not be loaded. Try again.',
  'sessions.loading': 'Loading sessions…',
  'sessions.password': 'Current password',
  'sessions.passwordIntro': 'Re-enter your password to continue with this security-sensitive action.',
  'sessions.passwordUnavailable': 'Verification is temporarily unavailable. Try again in a moment.',
  'sessions.retry': 'Try again',
  'sessions.signedOut': 'Sign in to view your sessions.',
  'sessions.title': 'Open sessions',
  'sessions.unknownBrowser': 'Browser unknown',
  'sessions.unknownDevice': 'Device unknown',
  'sessions.web': 'Web',
  'sessions.wrongPassword': 'The password did not match. You can try again.',
  'support.account.body':
    'If you don’t remember your password, choose a new one with “{{link}}” on the sign-in screen. If the link doesn’t arrive within a few minutes, look in your spam folder.\nIf the confirmation email hasn’t arrived, you can ask for another on the registration screen. Only the latest link works.\nIf you have lost access to your authenticator app, write to us from the email address of your account. Never send your codes.',
  'support.account.title': 'Account and sign-in',
  'support.age-policy.body':
    'The minimum age depends on your country. In Türkiye only adults can register.\nOfficial age verification isn’t open yet. Don’t send an identity document to anyone who says they write for us.\nIf your age has blocked you by mistake, you can ask for a review.',
  'support.age-policy.title': 'Age limit',
  'support.closeAria': 'Close support information',
  'support.contact': 'Write to us',
  'support.content-appeals.body':
    'If you can’t use the app, report harmful content by email, with its link and a short description.\nIf you disagree with a decision about you, write its date and why you think it is wrong. Someone who didn’t make the first decision reviews it.\nFor claims about copyright, trademarks or personal rights, add what shows that the right is yours.',
  'support.content-appeals.title': 'Reporting content, appeals and rights claims',
  'support.contentAria': 'Support information',
  'support.email-preferences.body':
    'You can leave the newsletter with the link below each email or in the settings.\nEmails about security and your account keep coming as long as the account is open.',
  'support.email-preferences.title': 'Newsletter and email preferences',
  'support.howTo':
    'Put “Corvela” and the kind of request in the subject line. Say briefly what happened, on which device and at about what time. If it is about an account, write from the email address of that account.',
  'support.intro': 'You don’t need to sign in to get help, to ask about your personal data or to report content.',
  'support.privacy.body':
    'Write to {{email}} with requests about your personal data under KVKK. We answer within 30 days.\nYou can delete your account in the settings once you are signed in. If you can’t sign in, send your request from the email address of the account.',
  'support.privacy.title': 'Personal data and deleting your account',
  'support.security.body':
    'If you think someone else has been in your account, change your password at once, close the other sessions in the settings and tell us.\nIf you have found a vulnerability, send the details only to {{email}} and share them with nobody until we have fixed it.',
  'support.security.title': 'Account security and reporting vulnerabilities',
  'support.social-sign-in.body':
    'These buttons open the sign-in page in your browser. When you are done, the browser asks to return to Corvela; allow it and you are signed in.\nIf the account is linked to another Corvela account, sign in with that one first and manage linked accounts in the settings.',
  'support.social-sign-in.title': 'Signing in with Steam, Google and Apple',
  'support.support-scope.body':
    'We help with accounts, payments, security and problems of the app. For a community’s own rules write to its admins, for everything else to {{email}}.\nCorvela is no emergency service. If someone is in danger, call 112 or your local emergency number.',
  'support.support-scope.title': 'What support does',
  'support.title': 'Corvela Support Center',
  'support.warning':
    'Opening this window sends nothing. Never send a password, a one-time code, a recovery key, payment details or identity documents that nobody needs.',
  'support.website': 'Company website: {{website}}',
} as const;

declare module '../../catalogues/english.ts' {
  interface English {
    readonly account: typeof account;
  }
}
