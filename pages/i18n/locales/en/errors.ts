export const errors = {
  'attachment.blockedBody': 'This attachment cannot be shown safely.',
  'attachment.blockedTitle': 'Attachment unavailable',
  'attachment.pendingBody': 'This image is being checked before it can be shown.',
  'attachment.pendingTitle': 'Attachment scan in progress',
  'attachment.retry': 'Retry safety check',
  'attachment.retryFailed': 'The attachment could not be checked. Retry in a moment.',
  'attachment.retrying': 'Checking…',
  'recovery.continue': 'Continue normally',
  'recovery.crashBody':
    'A previous renderer crash was detected. Your session is intact. Diagnostics stay redacted if you export logs.',
  'recovery.detected': 'Detected',
  'recovery.exportLogs': 'Export logs',
  'recovery.footnote': 'Passwords, tokens, cookies, auth headers, and private secrets are redacted before export.',
  'recovery.kicker': 'Recovery',
  'recovery.logId': 'Log ID',
  'recovery.resetSettings': 'Reset local settings',
  'recovery.safeMode': 'Safe Mode',
  'recovery.title': 'Corvela recovered from a previous problem',
  'recovery.type': 'Type',
  'recovery.uncleanBody':
    'Corvela may not have closed cleanly last time. Continue normally, or start with optional services paused.',
  'startup.body': 'Your messages and settings are safe. Start again, or start with optional services paused.',
  'startup.clearRecovery': 'Clear recovery record',
  'startup.copyDetails': 'Copy support details',
  'startup.copyDetailsHint': 'Copies a short, redacted summary for support.',
  'startup.copyFailed': 'Support details could not be copied. Try exporting the logs instead.',
  'startup.detailsCopied': 'Support details copied',
  'startup.developerDiagnostics': 'Developer diagnostics (local development only)',
  'startup.exportFailed': 'Logs could not be exported. Copy the support details instead.',
  'startup.exportLogs': 'Export logs',
  'startup.exportLogsHint': 'Saves redacted logs to a file on this device.',
  'startup.guidanceBody':
    'Restart first. If that doesn’t help, open Safe Mode or send the support details to our team.',
  'startup.guidanceTitle': 'What you can do',
  'startup.kicker': 'Start-up',
  'startup.logsExported': 'Logs exported',
  'startup.recordSaved': 'A redacted recovery record was saved locally.',
  'startup.recoveryCleared': 'Recovery record cleared',
  'startup.restart': 'Restart Corvela',
  'startup.safeMode': 'Start in Safe Mode',
  'startup.safeModeHint': 'Starts Corvela with optional services paused.',
  'startup.title': 'Corvela could not start',
} as const;

declare module '../../catalogues/english.ts' {
  interface English {
    readonly errors: typeof errors;
  }
}
