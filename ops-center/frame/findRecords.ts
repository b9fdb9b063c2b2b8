import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import type { PlanRecord } from '../plan/records.ts';
import { displaySeedRecord, type WriteText } from '../plan/seeds.ts';

/**
 * Records that hold the words in their id, title or owner: as they are read, or as they are stored. Turkish has two
 * letters "i", so each is compared by the rules of its own language.
 */
export function findRecords(
  records: readonly PlanRecord[],
  query: string,
  locale: UiLanguageCode,
  write: WriteText,
): readonly PlanRecord[] {
  const wanted = query.trim();
  if (!wanted) return records;
  const holds = ({ id, title, owner }: PlanRecord, tag: string) =>
    [id, title, owner].join(' ').toLocaleLowerCase(tag).includes(wanted.toLocaleLowerCase(tag));
  return records.filter(
    record => holds(displaySeedRecord(record, write), getUiLanguageTag(locale)) || holds(record, 'tr'),
  );
}
