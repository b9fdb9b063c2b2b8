/**
 * Provides the English text for an age-eligibility gate and a terms-acceptance gate, and adds that
 * text's type to the shared `English` interface. The `age.*` strings keep outcomes apart: a failed
 * check, an opened verification window or an unreviewed region is worded as no grant, while
 * `age.verified` reports confirmed evidence. For terms, `terms.first` addresses someone with no
 * acceptance yet and `terms.body` someone whose acceptance is for an earlier version; both need
 * `{{version}}`. The `terms.unchecked*` strings cover an unknown status and take no value.
 */
export const legal = {
  'age.checking': 'Checking age eligibility…',
  'age.failed': 'Eligibility could not be checked. Access was not granted; you can retry.',
  'age.featureRequired': 'This feature requires age verification. In Türkiye, use an e-Devlet age verification token.',
  'age.minimum':
    'People under 15 cannot activate a user account or access the service. A self-declared age or acceptance of terms is not verified age evidence. Access for ages 15–17 stays closed until the required safeguards and authorized verification are ready.',
  'age.openFailed': 'The official verification window could not open. Check popup permissions and retry.',
  'age.pending':
    'Official verification opened in another window. Refresh when the server receives the result; opening the window is not verification success.',
  'age.refresh': 'Refresh status',
  'age.regionPolicyUnavailable':
    'No active access policy is available for this region. Contact support; changing your profile country does not grant access.',
  'age.regionReviewRequired':
    'Your account’s access region has not yet been reviewed by the server. This is not an age verification result. Contact support to request a region review.',
  'age.required': 'Verify your age threshold through the official channel before continuing.',
  'age.restricted':
    'Age eligibility prevents access. You can request a free human review in Turkish if you believe this result is wrong.',
  'age.signIn': 'Sign in to review your own eligibility.',
  'age.start': 'Start official verification',
  'age.starting': 'Starting…',
  'age.support': 'Appeal an age decision / support',
  'age.title': 'Age eligibility',
  'age.unavailable':
    'Official age verification is currently unavailable. This screen does not verify your age or grant access.',
  'age.uploadFailed': 'The token could not be verified. Check the official token and try again.',
  'age.uploadToken': 'Upload your e-Devlet age verification token',
  'age.verified': 'The server confirmed valid age-threshold evidence.',
  'terms.accept': 'Accept and continue',
  'terms.accepting': 'Recording...',
  'terms.body':
    'Your previous acceptance does not cover version {{version}}. Review the beta legal drafts before continuing.',
  'terms.checking': 'Checking...',
  'terms.consent': 'I accept the current Terms of Service and acknowledge the Privacy Notice.',
  'terms.eyebrow': 'Policy update',
  'terms.first': 'You haven’t accepted the terms yet. Read version {{version}} before you go on.',
  'terms.label': 'Updated Corvela terms',
  'terms.note':
    'These documents remain legal-review drafts. Acceptance evidence records the version and server timestamp.',
  'terms.retry': 'Try again',
  'terms.signOut': 'Sign out',
  'terms.title': "Review Corvela's updated terms",
  'terms.uncheckedBody':
    'Corvela could not confirm your acceptance status. Try again when the connection recovers before continuing.',
  'terms.uncheckedEyebrow': 'Connection unavailable',
  'terms.uncheckedTitle': "We couldn't check your policy acceptance",
} as const;

/**
 * Module augmentation: the relative path resolves from this file's folder to
 * `pages/i18n/catalogues/english.ts`, so moving this file means changing the path. It is erased at
 * compile time and neither loads nor registers the strings at run time.
 */
declare module '../../catalogues/english.ts' {
  // Interfaces of the same name merge, so this adds to the members `English` already has instead
  // of replacing them.
  interface English {
    /**
     * `typeof` takes the type from the object above, so a key added or removed there changes
     * `English` with no second edit here.
     */
    readonly legal: typeof legal;
  }
}
