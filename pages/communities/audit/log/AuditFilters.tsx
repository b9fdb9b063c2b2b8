import { type Dispatch, memo, type SetStateAction } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { auditActions } from '../auditEntry.ts';
import type { AuditFilter } from './filterEntries.ts';

interface AuditFiltersProps {
  filter: AuditFilter;
  onChange: Dispatch<SetStateAction<AuditFilter>>;
}

/** Which entries of the log somebody looks for. */
export const AuditFilters = memo(({ filter, onChange }: AuditFiltersProps) => {
  const { t } = useTranslation('community');
  const change = (changes: Partial<AuditFilter>) => onChange(now => ({ ...now, ...changes }));
  return (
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
  );
});
