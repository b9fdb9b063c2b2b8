import type { UiLanguageCode } from '#contract/languages.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { normalizeUiLanguage } from '#i18n/languages/uiLanguages.ts';

const words = [
  'idle',
  'awaiting_consent',
  'starting',
  'active',
  'stopping',
  'stopped',
  'failed',
  'unavailable',
] as const;

/** How the captions of a meeting stand, for the person who reads this. */
export interface CaptionStatus {
  readonly configured: boolean;
  readonly status: (typeof words)[number];
  /** What is spoken. */
  readonly language: UiLanguageCode;
  readonly canStart: boolean;
  readonly consentRequired: boolean;
  readonly consentDecision: 'accepted' | 'declined' | null;
  /** How many people haven't agreed yet. */
  readonly pendingConsentCount: number;
  readonly hasFailed: boolean;
}

/** Undefined for an answer that says nothing. Whoever could start captions once can do so until they leave. */
export function readCaptionStatus(reply: unknown, couldStart: boolean): CaptionStatus | undefined {
  if (!isRecord(reply)) return undefined;
  const { consentDecision, errorCode } = reply;
  const count = Number(reply.pendingConsentCount);
  return {
    configured: reply.configured === true,
    status: words.find(word => word === reply.status) ?? 'unavailable',
    language: normalizeUiLanguage(reply.language),
    canStart: couldStart || reply.canStart === true,
    consentRequired: reply.consentRequired === true,
    consentDecision: consentDecision === 'accepted' || consentDecision === 'declined' ? consentDecision : null,
    pendingConsentCount: Number.isFinite(count) ? Math.max(0, count) : 0,
    hasFailed: typeof errorCode === 'string' && errorCode !== '',
  };
}
