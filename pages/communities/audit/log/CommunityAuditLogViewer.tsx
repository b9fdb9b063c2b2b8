import { useCallback, useDeferredValue, useMemo, useState } from 'react';
import { offerDownload } from '#core/download/offerDownload.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { VirtualList } from '#ui/lists/VirtualList.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { ManagementSectionProps } from '../../management/managementSection.ts';
import { AuditEntryRow } from '../AuditEntryRow.tsx';
import { type AuditLogEntry, auditActions } from '../auditEntry.ts';
import { auditLogService } from '../auditLogService.ts';
import { useNamedPeople } from '../useNamedPeople.ts';
import { type AuditFilter, filterEntries, makeFindable, noFilter } from './filterEntries.ts';
import './CommunityAuditLogViewer.css';

/** Who has changed what in a community. */
export function CommunityAuditLogViewer({ community: current, part }: ManagementSectionProps) {
  const { t } = useTranslation('community');
  const { t: tMessaging } = useTranslation('messaging');
  const { id: communityId } = current;
  const log = useLoaded(communityId, () => auditLogService.list(communityId));
  const [filter, setFilter] = useState<AuditFilter>({
    ...noFilter,
    action: auditActions.find(action => action === part) ?? 'all',
  });
  const change = (changes: Partial<AuditFilter>) => setFilter({ ...filter, ...changes });
  const all = log.state === 'there' ? log.data : undefined;
  const community = useNamedPeople(current, all);
  const { name, members, roles, categories } = community;
  const findable = useMemo(
    () => makeFindable(all ?? [], { name, members, roles, categories }, { t, tMessaging }),
    [all, name, members, roles, categories, t, tMessaging],
  );
  // What is typed shows at once, what is found with the next picture.
  const wanted = useDeferredValue(filter);
  const entries = useMemo(() => filterEntries(findable, wanted), [findable, wanted]);
  const draw = useCallback(
    (entry: AuditLogEntry) => <AuditEntryRow entry={entry} community={community} />,
    [community],
  );

  if (log.state !== 'there' || !log.data.length) {
    const nothing = <EmptyRoom scene="bench" title={t('discovery.emptyTitle')} />;
    return (
      <WhenLoaded
        loaded={log}
        topic="auditRefusal"
        failure={t('refusal.AUDIT_LOG_FAILED')}
        skeleton={<Skeleton rows={6} />}
        awaited={t('audit.loading')}
        empty={nothing}
      >
        {() => null}
      </WhenLoaded>
    );
  }

  async function copy() {
    await copyWithNotice(auditLogService.exportJson(entries), t('audit.copied'));
  }
  function save() {
    const name = communityId.replaceAll(/[^\w-]/g, '-').slice(0, 80);
    if (offerDownload(`zuvan-audit-${name}.json`, auditLogService.exportJson(entries))) {
      pushToast(t('audit.exported'), 'success');
    }
  }
  return (
    <div className="communities-audit">
      <div className="communities-audit-filters">
        <SearchInput
          aria-label={t('audit.actor')}
          placeholder={t('audit.actorHint')}
          value={filter.actor}
          onChange={actor => change({ actor })}
        />
        <SearchInput
          aria-label={t('audit.target')}
          placeholder={t('audit.targetHint')}
          value={filter.target}
          onChange={target => change({ target })}
        />
        <Select
          aria-label={t('audit.action')}
          options={(['all', ...auditActions] as const).map(value => ({ value, label: t(`audit.action.${value}`) }))}
          value={filter.action}
          onChange={action => change({ action })}
        />
        <Select
          aria-label={t('audit.range')}
          options={[
            { value: 'all', label: t('audit.allTime') },
            { value: '7', label: t('audit.week') },
            { value: '30', label: t('audit.month') },
          ]}
          value={filter.range}
          onChange={range => change({ range })}
        />
      </div>
      <div className="communities-audit-tools">
        <p role="status" aria-label={t('audit.summary')}>
          {t('audit.matching', { count: entries.length })} · {t('audit.loaded', { count: log.data.length })}
        </p>
        <Button size="s" icon="copy" disabled={!entries.length} onClick={copy}>
          {t('audit.copy')}
        </Button>
        <Button size="s" icon="download" disabled={!entries.length} onClick={save}>
          {t('audit.export')}
        </Button>
      </div>
      {entries.length ? (
        <VirtualList items={entries} estimate={58} label={t('audit.summary')}>
          {draw}
        </VirtualList>
      ) : (
        <EmptyRoom scene="bench" title={t('audit.empty')} text={t('audit.emptyHint')} />
      )}
    </div>
  );
}
