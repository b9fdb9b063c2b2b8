/*
 * Checks the form of what goes to the translation service and of what comes back, before either is
 * used.
 */
import { isRecord } from '#core/values/isRecord.ts';
import { isSupportedUiLanguage } from '#i18n/languages/uiLanguages.ts';
import type { TranslationRequest, TranslationResult } from '../contentTranslationService.ts';

/**
 * A UUID of version 1 to 5, so a makeshift id such as 'local-1' is refused.
 */
const sourceId = /^[\da-f]{8}-[\da-f]{4}-[1-5][\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/i;
/**
 * The zone is required, because Date.parse would read a time without one in the zone of the
 * device.
 */
const zonedTime = /^\d{4}-\d\d-\d\d[T ].*(Z|[+-]\d\d:\d\d)$/;
const languageCode = /^[a-z]{2,3}(-[a-z\d]{2,8})?$/i;
const scopes = ['directMessages', 'feed', 'communities'];
/** In bytes. */
const longestText = 40_000;

/**
 * The pattern lets a month 13 through; Date.parse then gives NaN and refuses it.
 */
const isTime = (value: unknown): value is string =>
  typeof value === 'string' && zonedTime.test(value) && !Number.isNaN(Date.parse(value));

/**
 * A missing revision is fine and means that any state of the text will do.
 */
export const isValidRequest = (request: TranslationRequest): boolean =>
  scopes.includes(request.scope) &&
  sourceId.test(request.sourceId) &&
  isSupportedUiLanguage(request.targetLanguage) &&
  (request.expectedRevision === undefined || isTime(request.expectedRevision));

/** The service translates for many, and only the text that was asked for may be shown. */
export const isTranslationOf = (request: TranslationRequest, reply: unknown): reply is TranslationResult =>
  isRecord(reply) &&
  reply.sourceId === request.sourceId &&
  reply.targetLanguage === request.targetLanguage &&
  isTime(reply.revision) &&
  typeof reply.sourceLanguage === 'string' &&
  languageCode.test(reply.sourceLanguage) &&
  typeof reply.unchanged === 'boolean' &&
  typeof reply.text === 'string' &&
  reply.text.trim() !== '' &&
  new TextEncoder().encode(reply.text).length <= longestText;
