/*
 * Shows everything known of one row in a pane beside its list. The pane reads the full record by
 * the row's id, and `factsOf` turns it into pairs of field name and value, which become the lines
 * of the table. Null passes through all the helpers, so that one place at the end can replace it
 * with the text for values not given.
 */
import { useFresh } from '#business/contract/useFresh.ts';
import type { UiLanguageCode } from '#contract/languages.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { DeskPane } from '../../center/DeskPane.tsx';
import { WhenAdmitted } from '../../center/WhenAdmitted.tsx';
import type { CoreItem, CoreRecord, CoreSource } from '../coreRecords.ts';
import { rootOperationsReadService } from '../rootOperationsReadService.ts';
import { StaffName } from '../StaffName.tsx';
import { writeOperation } from '../writeOperation.ts';
import { writeWord } from '../writeWord.ts';
import { StatusTag } from './StatusTag.tsx';

/**
 * Returns null for null instead of an empty element, which would hide that the value is missing.
 */
const person = (userId: string | null) => userId && <StaffName userId={userId} />;
const time = (written: string | null) => written && dateTimeService.formatFullTimestamp(written);

/** What a record says, by the names of its fields. */
function* factsOf(record: CoreRecord, locale: UiLanguageCode) {
  // Each name is looked up as a `field.` message. `as const` keeps it a literal type, so that the
  // lookup can be checked against the known keys.
  yield ['record', record.id] as const;
  // The kind, not the source prop, decides which fields exist, and lets TypeScript narrow the
  // record in each branch.
  switch (record.kind) {
    case 'role_assignment':
      yield ['person', person(record.userId)] as const;
      yield ['scope', writeWord(record.scopeType, locale)] as const;
      yield ['grantedBy', person(record.grantedBy)] as const;
      yield ['assigned', time(record.createdAt)] as const;
      yield ['expires', time(record.expiresAt)] as const;
      yield ['revoked', time(record.revokedAt)] as const;
      return;
    case 'audit_metadata':
      yield ['actor', person(record.actorId)] as const;
      yield ['result', <StatusTag key="result" status={record.result} />] as const;
      yield ['date', time(record.createdAt)] as const;
      // A zero-width space after each dot lets a long name wrap there: "role.grant" may break
      // after "role." but looks unchanged otherwise.
      yield ['operation', <bdi key="operation">{record.actionType.replaceAll('.', '.\u200B')}</bdi>] as const;
      yield ['targetType', writeWord(record.targetType, locale)] as const;
      yield ['targetId', record.targetId] as const;
      yield ['correlationId', record.correlationId] as const;
      return;
    // Only exports are left here. A new kind of record would land in this branch too, so it needs
    // a case of its own above.
    default:
      yield ['status', <StatusTag key="status" status={record.status} />] as const;
      yield ['format', record.format.toUpperCase()] as const;
      yield ['created', time(record.createdAt)] as const;
      yield ['completed', time(record.completedAt)] as const;
      yield ['expires', time(record.expiresAt)] as const;
  }
}

interface RecordPaneProps {
  source: CoreSource;
  item: CoreItem;
  onClose: () => void;
}

export function RecordPane({ source, item, onClose }: RecordPaneProps) {
  const { t, locale } = useTranslation('operations');
  const loaded = useFresh(item.id, () => rootOperationsReadService.getRecord(source, item.id));
  // Comes from the row, not from the record, so the pane has its title while the record is still
  // loading. The rule is the same as in the list, and both should change together.
  const title = item.label ? (source === 'audit' ? writeOperation : writeWord)(item.label, locale) : t('unlabelled');
  return (
    <DeskPane title={title} closeLabel={t('closeRecord')} onClose={onClose}>
      <WhenAdmitted loaded={loaded} awaited={t('loading.record')} topic="coreRecordRefusal">
        {({ data }) => (
          <KeyValue
            rows={Array.from(factsOf(data, locale), ([name, value]) => ({
              label: t(`field.${name}`),
              value: value ?? t('notSpecified'),
            }))}
          />
        )}
      </WhenAdmitted>
    </DeskPane>
  );
}
