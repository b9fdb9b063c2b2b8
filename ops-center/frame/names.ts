/*
 * Translates between what plans store and what readers see: tables lead from stored values to
 * endings of text keys or to tones, and functions write programs, days and money. Days are parsed
 * and written in UTC, so 2026-11-14 stays the 14th in every time zone. An empty day comes back
 * empty from writeDay, while writeNearDay needs a real one, as formatting an invalid date throws.
 */
import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import type { TagProps } from '#ui/controls/Tag.tsx';
import type { PlanRecord } from '../plan/records.ts';
import { type Format, pending, programNames, type Status, type ValueKind } from '../plan/vocabulary.ts';
import type { PlanningTranslator } from '../planningTexts.ts';

/** What plans store, as the texts call it. */
export const statusNames = {
  PASS: 'passed',
  REVIEW: 'review',
  BLOCKED: 'blocked',
  [pending]: 'pending',
} as const satisfies Record<Status, string>;

/**
 * The type asks for a tone for each Status, so a new status doesn't compile until it has one here.
 */
export const statusTones: Readonly<Record<Status, TagProps['tone']>> = {
  PASS: 'success',
  REVIEW: 'info',
  BLOCKED: 'danger',
  [pending]: 'warning',
};

/**
 * The keys are stored values and must keep their exact letters. Hikâye, for instance, leads to
 * story and so to the text format.story.
 */
export const formatNames = { Gönderi: 'post', Hikâye: 'story', Reel: 'reel' } as const satisfies Record<Format, string>;

/**
 * Unlike the statuses, these are whole text keys and are passed to t without a prefix.
 */
export const valueKindNames = {
  estimate: 'estimate',
  reported: 'sourceReport',
  verified: 'evidenceReview',
} as const satisfies Record<ValueKind, string>;

/**
 * Only all is translated; the programs have one fixed name in every language.
 */
export const nameProgram = (program: PlanRecord['program'], t: PlanningTranslator): string =>
  program === 'all' ? t('allPrograms') : programNames[program];

/** A day of the calendar, which is the same everywhere. */
export const writeDay = (day: string, locale: UiLanguageCode): string =>
  day &&
  new Intl.DateTimeFormat(getUiLanguageTag(locale), { dateStyle: 'medium', timeZone: 'UTC' }).format(new Date(day));

/** The same where the days beside it say the rest. */
export const writeNearDay = (day: string, locale: UiLanguageCode): string =>
  new Intl.DateTimeFormat(getUiLanguageTag(locale), {
    weekday: 'short',
    day: 'numeric',
    month: 'short',
    timeZone: 'UTC',
  }).format(new Date(day));

/**
 * Takes the amount in kurus, of which 100 make a lira: 12550 stands for 125.50 lira, so callers
 * mustn't divide first.
 */
export const writeMoney = (kurus: number, locale: UiLanguageCode): string =>
  createMoneyFormat('TRY', locale, true).write(kurus);
