import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import type { PlanRecord } from '../plan/records.ts';
import { displaySeedRecord, type WriteText } from '../plan/seeds.ts';

/** Records that hold the words in their id, title or owner: as they are read, or as they are stored. */
export function findRecords(records: readonly PlanRecord[], query: string, write: WriteText): readonly PlanRecord[] {
  const wanted = toPlainLetters(query.trim());
  if (!wanted) return records;
  const holds = ({ id, title, owner }: PlanRecord) => toPlainLetters([id, title, owner].join(' ')).includes(wanted);
  return records.filter(record => holds(displaySeedRecord(record, write)) || holds(record));
}
