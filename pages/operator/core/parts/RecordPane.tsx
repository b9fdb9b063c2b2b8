import { type ReactNode, useEffect, useRef } from 'react';
import { useFresh } from '#business/contract/useFresh.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { coreReads } from '../coreReads.ts';
import type { CoreItem, CoreRecord, CoreSource } from '../coreRecords.ts';
import { StaffName } from '../StaffName.tsx';
import { writeKey } from '../writeKey.ts';
import { StatusTag } from './StatusTag.tsx';
import './RecordPane.css';

const person = (userId: string | null) => userId && <StaffName userId={userId} />;
const time = (written: string | null) => written && dateTimeService.formatFullTimestamp(written);

/** What a record says, by the names of its fields. What it doesn't say is left out. */
function* factsOf(record: CoreRecord) {
  switch (record.kind) {
    case 'role_assignment':
      yield ['person', person(record.userId)] as const;
      yield ['scope', writeKey(record.scopeType)] as const;
      yield ['grantedBy', person(record.grantedBy)] as const;
      yield ['assigned', time(record.createdAt)] as const;
      yield ['expires', time(record.expiresAt)] as const;
      yield ['revoked', time(record.revokedAt)] as const;
      return;
    case 'audit_metadata':
      yield ['actor', person(record.actorId)] as const;
      yield ['result', <StatusTag key="result" status={record.result} />] as const;
      yield ['date', time(record.createdAt)] as const;
      yield ['targetType', writeKey(record.targetType)] as const;
      yield ['targetId', record.targetId] as const;
      yield ['correlationId', record.correlationId] as const;
      return;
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
  const { t } = useTranslation('operations');
  const texts = useUiTexts();
  const heading = useRef<HTMLHeadingElement>(null);
  const loaded = useFresh(item.id, () => coreReads.open(source, item.id));
  useEffect(() => heading.current?.focus(), []);
  const title = source === 'audit' ? item.label : writeKey(item.label);
  return (
    <Aside className="operator-record" label={title} onClose={onClose}>
      <header>
        <h2 ref={heading} tabIndex={-1}>
          {/* Names for machines have no blanks at which a line could end. */}
          {title.replaceAll('.', '.\u200B')}
        </h2>
        <IconButton icon="close" label={texts.close} onClick={onClose} />
      </header>
      <ScrollArea>
        <WhenLoaded loaded={loaded}>
          {({ data }) => (
            <KeyValue
              rows={[...factsOf(data)]
                .filter(([, value]: readonly [string, ReactNode]) => value)
                .map(([name, value]) => ({ label: t(`field.${name}`), value }))}
            />
          )}
        </WhenLoaded>
      </ScrollArea>
    </Aside>
  );
}
