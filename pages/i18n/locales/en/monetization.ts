/**
 * Contains English text for ads, channel emojis and content rights, and joins its type to
 * `English`. Under `rights.` sit two kinds of uppercase suffix: kinds of use, such as
 * `AI_TRAINING`, and the states `GRANTED`, `REVOKED` and `LEGACY_NOT_RECORDED`, so a new entry
 * must not clash with either. The clock adds no formatting of its own: `time` "0:05" and `total`
 * "0:15" give "Ad · 0:05 / 0:15".
 */
export const monetization = {
  'action.close': 'Close',
  'action.retry': 'Retry',
  'ads.action.follow': 'Follow',
  'ads.action.visit_site': 'Visit site',
  'ads.action.watch': 'Watch',
  'ads.inStream.clock': 'Ad · {{time}} / {{total}}',
  'ads.inStream.skip': 'Skip ad',
  'ads.inStream.skipWait': 'Skip in {{seconds}} sec',
  'ads.sponsored': 'Sponsored',
  'channelEmojis.report': 'Report emoji',
  'channelEmojis.reported': 'Emoji report received.',
  'channelEmojis.title': 'Channel emojis',
  'refusal.CONTENT_RIGHTS_CHANGE_FAILED': 'Could not update the permission.',
  'refusal.CONTENT_RIGHTS_READ_FAILED': 'Could not load content-rights settings.',
  'rights.ADVERTISING_USAGE': 'Advertising use',
  'rights.AI_PROCESSING': 'AI may work with it, for example to translate',
  'rights.AI_TRAINING': 'AI may learn from it',
  'rights.CLIP_CREATION': 'Clip creation',
  'rights.CONTENT_OWNERSHIP_DECLARATION': 'What I publish is mine',
  'rights.CROSS_PLATFORM_DISTRIBUTION': 'Cross-platform distribution',
  'rights.GRANTED': 'Granted',
  'rights.LEGACY_NOT_RECORDED': 'Not recorded',
  'rights.PLATFORM_DISPLAY_LICENSE': 'Corvela may show it',
  'rights.PROMOTIONAL_USAGE': 'Promotional use',
  'rights.policyVersion': 'Policy {{version}}',
  'rights.REVOKED': 'Revoked',
  'rights.settingsDescription': 'A missing record does not grant permission. Withdrawal stops any later use.',
  'rights.THIRD_PARTY_DISTRIBUTION': 'Third-party distribution',
  'state.unavailable': 'This read is unavailable.',
  'title.rights': 'Content rights',
} as const;

/**
 * Type-level only: code that reads these strings through `English` gets their keys checked, but
 * the object itself still has to be imported where its values are needed.
 */
declare module '../../catalogues/english.ts' {
  interface English {
    /**
     * The property name becomes the name of this group inside `English`; renaming it breaks typed
     * lookups that go through `monetization`.
     */
    readonly monetization: typeof monetization;
  }
}
