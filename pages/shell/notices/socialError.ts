import { useCallback } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import { lookAgain } from '#core/loading/lookAgain.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { explainCode } from '#i18n/translation/explainCode.ts';
import { useTranslationWithFallbackLocale } from '#i18n/translation/useTranslation.ts';
import { pushToast, type ToastTone } from '#ui/layers/ToastRegion.tsx';
import { accountCenterAction } from './accountCenterAction.ts';

export type SocialErrorKey = Extract<MessageKey<'common'>, `socialError.${string}`>;

interface Rule {
  readonly key: SocialErrorKey;
  readonly codes?: readonly string[];
  readonly statuses?: readonly number[];
  readonly category?: string;
  /** Holds only where people aren't told of what they may not see. */
  readonly hidden?: true;
}

const forbidden = {
  codes: [
    'ONBOARDING_PROFILE_RLS_DENIED',
    '42501',
    'PT403',
    'AUTH_FORBIDDEN',
    'FORBIDDEN',
    'PERMISSION_DENIED',
    'JOIN_NOT_ALLOWED',
    'AUDIO_PERMISSION_DENIED',
  ],
  statuses: [403],
  category: 'permission',
};

/** The first that holds counts. */
const rules: readonly Rule[] = [
  { key: 'socialError.channelEmojiLocked', codes: ['CHANNEL_EMOJI_LOCKED'] },
  { key: 'socialError.dmRequestDeclined', codes: ['DM_REQUEST_DECLINED'] },
  { key: 'socialError.dmRequestNotAccepted', codes: ['DM_REQUEST_NOT_ACCEPTED'] },
  { key: 'socialError.regional', codes: ['REGIONAL_SAFETY_DENIED', 'COMMUNITY_ACCOUNT_ELIGIBILITY_REQUIRED'] },
  { key: 'socialError.profileVisibility', codes: ['PROFILE_NOT_VISIBLE'] },
  {
    key: 'socialError.blocked',
    codes: ['BLOCKED', 'DIRECTION_DENIED', 'DM_PRIVACY_DENIED', 'FOLLOW_BLOCKED', 'FRIEND_REQUEST_BLOCKED'],
  },
  { key: 'socialError.friendPrivacy', codes: ['FRIEND_REQUEST_PRIVACY', 'PRIVACY_DENIED'] },
  { key: 'socialError.friendCooldown', codes: ['FRIEND_REQUEST_COOLDOWN', 'COOLDOWN'] },
  { key: 'socialError.friendPending', codes: ['FRIEND_REQUEST_EXISTS', 'DUPLICATE_REQUEST'] },
  { key: 'socialError.alreadyFriends', codes: ['ALREADY_FRIENDS', 'FRIEND_REQUEST_ALREADY_FRIENDS'] },
  { key: 'socialError.permission', codes: ['VOICE_PERMISSION_DENIED', 'MEETING_PERMISSION_DENIED', 'SLUG_FORBIDDEN'] },
  { key: 'socialError.validation', codes: ['COMMUNITY_CONTEXT_NOT_READY'] },
  { key: 'socialError.voiceModeration', codes: ['VOICE_MODERATION_FORBIDDEN', 'VOICE_MODERATION_FAILED'] },
  {
    key: 'socialError.mediaPermission',
    codes: ['MEDIA_PERMISSION_DENIED', 'MICROPHONE_PERMISSION_DENIED', 'CAMERA_PERMISSION_DENIED', 'NotAllowedError'],
  },
  { key: 'socialError.fileType', codes: ['UPLOAD_INVALID_TYPE'] },
  { key: 'socialError.fileSize', codes: ['UPLOAD_TOO_LARGE'], statuses: [413] },
  { key: 'socialError.unavailable', statuses: [403, 404], hidden: true },
  {
    key: 'socialError.session',
    codes: [
      'ONBOARDING_SESSION_MISSING',
      'AUTH_REQUIRED',
      'AUTH_SESSION_EXPIRED',
      'MESSAGE_SEND_AUTH',
      'SESSION_INVALID',
    ],
    statuses: [401],
    category: 'auth',
  },
  {
    key: 'socialError.unavailable',
    codes: [
      'PGRST116',
      'NOT_FOUND',
      'COMMUNITY_NOT_FOUND',
      'CHANNEL_NOT_FOUND',
      'MESSAGE_NOT_FOUND',
      'INVITE_INVALID',
      'INVITE_EXPIRED',
      'RESOURCE_UNAVAILABLE',
      'MEETING_ROOM_NOT_FOUND',
      'MEETING_INVITE_NOT_FOUND',
      // Who is banned or blocked isn't told so.
      'INVITE_BANNED',
      'INVITE_BLOCKED',
      'INVITE_UNAVAILABLE',
      'JOIN_BANNED',
    ],
    statuses: [404],
  },
  { key: 'socialError.permission', codes: ['MESSAGE_SEND_FORBIDDEN'] },
  { key: 'socialError.unavailable', ...forbidden, hidden: true },
  { key: 'socialError.permission', ...forbidden },
  {
    key: 'socialError.rateLimit',
    codes: ['429', 'PT429', 'RATE_LIMITED', 'MESSAGE_SEND_RATE_LIMITED', 'MEETING_WAITING_RATE_LIMITED', 'QUEUE_FULL'],
    statuses: [429],
    category: 'rate_limit',
  },
  {
    key: 'socialError.validation',
    codes: [
      'ONBOARDING_VALIDATION',
      'ONBOARDING_USERNAME_TAKEN',
      '22023',
      'PT422',
      'VALIDATION_ERROR',
      'MESSAGE_SEND_VALIDATION',
      'INVALID_INPUT',
      'MEETING_INVITE_INVALID',
      'MEETING_CHAT_CONTEXT_INVALID',
      'RULES_ACCEPTANCE_REQUIRED',
    ],
    statuses: [400, 422],
    category: 'validation',
  },
  { key: 'socialError.notOffered', codes: ['NOT_OFFERED'] },
  { key: 'socialError.publicationIncomplete', codes: ['FEED_PUBLICATION_INCOMPLETE'] },
  {
    key: 'socialError.network',
    codes: [
      'NETWORK',
      'ONBOARDING_NETWORK',
      'NETWORK_ERROR',
      'FETCH_ERROR',
      'OFFLINE',
      'MESSAGE_SEND_NETWORK',
      'MESSAGE_SEND_TIMEOUT',
    ],
    category: 'network',
  },
];

/** How browsers say that a request didn't get through. */
const unreachable = /^(failed to fetch|networkerror when attempting to fetch resource\.?|load failed)$/i;

function readFailure(failure: unknown) {
  const record = isRecord(failure) ? failure : {};
  const { name, message, category, correlationId } = record;
  const isUnreachable = name === 'TypeError' && typeof message === 'string' && unreachable.test(message);
  const isRefusedCapture = name === 'NotAllowedError';
  return {
    codes: [record.code ?? failure, isRefusedCapture && name, isUnreachable && 'NETWORK'],
    status: record.status ?? record.httpStatus,
    category,
    correlationId,
  };
}

/** What to tell people of a failure. With `isHidden`, what somebody may not see counts as not being there. */
export function socialErrorKey(failure: unknown, isHidden = false): SocialErrorKey {
  if (isRecord(failure) && failure.isOpen === true) return 'socialError.unclear';
  const { codes, status, category } = readFailure(failure);
  const rule = rules.find(
    rule =>
      (isHidden || !rule.hidden) &&
      (rule.codes?.some(code => codes.includes(code)) ||
        rule.statuses?.some(one => one === status) ||
        (rule.category !== undefined && rule.category === category)),
  );
  if (rule) return rule.key;
  // Most failures without a connection don't name it as their reason.
  return navigator.onLine === false ? 'socialError.network' : 'socialError.temporary';
}

/** Only what nobody can explain is an error: everything else tells people what they can do. */
export const socialErrorTone = (failure: unknown, isHidden = false): ToastTone =>
  socialErrorKey(failure, isHidden) === 'socialError.temporary' ? 'error' : 'info';

const saidAlike: readonly SocialErrorKey[] = ['socialError.notOffered', 'socialError.unclear'];

/**
 * What to tell people of a failure. What its area or its topic says of a code goes before `otherwise`, which stands for
 * the general words. A topic may say `OTHER` of all that nobody else has words for. Only that something isn't offered, or
 * may be done, is said the same everywhere.
 */
export function explainFailure(
  failure: unknown,
  locale: UiLanguageCode,
  isHidden?: boolean,
  topic?: string,
  otherwise?: string,
): string {
  const [code] = readFailure(failure).codes;
  const key = socialErrorKey(failure, isHidden);
  const known =
    (typeof code === 'string' && explainCode(code, locale, topic)) ||
    (key === 'socialError.temporary' && topic && explainCode('OTHER', locale, topic));
  if (known) return known;
  return (!saidAlike.includes(key) && otherwise) || createTranslator('common', locale)(key);
}

const looked = new WeakSet<object>();

/** Whoever is told to look has to see what there is by now. The same failure may be drawn again and again. */
function showWhatIs(failure: unknown): void {
  if (!isRecord(failure) || failure.isOpen !== true || looked.has(failure)) return;
  looked.add(failure);
  queueMicrotask(() => {
    requestDiscipline.invalidatePrefix('');
    lookAgain.tell();
  });
}

/** The log learns which text was shown and nothing of the failure's own words, which may name people. */
function note(failure: unknown, isHidden?: boolean): void {
  showWhatIs(failure);
  const { correlationId } = readFailure(failure);
  const fields = { code: socialErrorKey(failure, isHidden), ...(isUuid(correlationId) && { correlationId }) };
  loggingService.logWarn('Core social request failed', fields, 'core-social');
}

/** Answers the function that puts a failure into the reader's words. It stays the same while the language does. */
export function useCoreSocialError(fallbackLocale?: UiLanguageCode) {
  const { locale, t } = useTranslationWithFallbackLocale('common', fallbackLocale);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new `t` tells of new texts
  return useCallback(
    (failure: unknown, isHidden?: boolean, topic?: string, otherwise?: string) => {
      note(failure, isHidden);
      return explainFailure(failure, locale, isHidden, topic, otherwise);
    },
    [locale, t],
  );
}

/** Tells in a toast why something the person wanted didn't happen, and leads them to what helps. */
export function pushFailure(failure: unknown, topic?: string, otherwise?: string): void {
  note(failure, true);
  const text = explainFailure(failure, localizationService.getLanguage(), true, topic, otherwise);
  const tone = socialErrorTone(failure, true);
  if (socialErrorKey(failure, true) === 'socialError.regional') {
    pushToast(text, tone, undefined, accountCenterAction());
  } else pushToast(text, tone);
}
