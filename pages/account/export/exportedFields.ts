/** The kinds of mail that people can choose. */
export const mailCategories: readonly string[] = [
  'support_updates',
  'community_updates',
  'product_announcements',
  'radio_podcast_updates',
  'optional_digest',
  'marketing_advertising',
];

const marketing = [
  'ad_storage',
  'analytics_storage',
  'ad_user_data',
  'ad_personalization',
  'consent_version',
  'privacy_version',
  'updated_at',
];

/** What an export tells of each record, under the backend's names. Any other field is left out. */
export const exportedRecords = {
  profile: [
    'id',
    'username',
    'display_name',
    'avatar_url',
    'status',
    'status_text',
    'bio',
    'accent_color',
    'onboarding_completed',
    'created_at',
    'updated_at',
  ],
  emailPreferences: [
    'locale',
    'required_account_security',
    ...mailCategories,
    'consent_version',
    'consent_updated_at',
    'created_at',
    'updated_at',
  ],
  marketingPreferences: marketing,
};

export const exportedLists = {
  communityMemberships: ['id', 'community_id', 'role_id', 'joined_at'],
  ownMessages: [
    'id',
    'community_id',
    'channel_id',
    'body',
    'client_message_id',
    'created_at',
    'edited_at',
    'deleted_at',
    'webhook_id',
  ],
  attachmentMetadata: [
    'id',
    'message_id',
    'file_name',
    'mime_type',
    'size_bytes',
    'attachment_type',
    'width',
    'height',
    'status',
    'created_at',
  ],
  follows: ['id', 'followed_id', 'created_at'],
  savedMessages: ['id', 'message_id', 'created_at'],
  emailPreferenceEvents: ['id', 'policy_version', 'source', 'created_at'],
  ownDirectMessages: ['id', 'conversation_id', 'body', 'client_message_id', 'created_at', 'edited_at', 'deleted_at'],
  legalAcceptanceEvents: ['id', 'terms_version', 'privacy_version', 'accepted_at', 'source'],
  regionalJurisdictions: ['country_code', 'reviewed_at', 'valid_until'],
  ageThresholds: [
    'country_code',
    'threshold',
    'satisfied',
    'verified_at',
    'expires_at',
    'revoked_at',
    'evidence_status',
  ],
  ageAppeals: ['id', 'status', 'opened_at', 'resolved_at', 'preservation_only'],
  marketingPreferenceEvents: [...marketing, 'recorded_at'],
};
