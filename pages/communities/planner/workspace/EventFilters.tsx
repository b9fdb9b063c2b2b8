import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { Count } from '#ui/controls/Count.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';

const filters = ['discover', 'upcoming', 'going', 'invites', 'created', 'past', 'saved'] as const;
export type ShownFilter = (typeof filters)[number];

interface EventFiltersProps {
  filter: ShownFilter;
  search: string;
  /** Of invitations; undefined until they are known. */
  invited: number | undefined;
  hasSaved: boolean;
  onFilter: (filter: ShownFilter) => void;
  onSearch: (search: string) => void;
}

export function EventFilters({ filter, search, invited, hasSaved, onFilter, onSearch }: EventFiltersProps) {
  const { t } = useTranslation('events');
  /** Most people have saved none. */
  const offered = filters.filter(value => value !== 'saved' || hasSaved || filter === 'saved');
  return (
    <div className="communities-events-bar">
      <fieldset aria-label={t('filter.aria')}>
        {offered.map(value => (
          <Chip key={value} pressed={value === filter} onClick={() => onFilter(value)}>
            {t(`filter.${value}`)}
            {value === 'invites' && invited !== undefined && <Count value={invited} />}
          </Chip>
        ))}
      </fieldset>
      <SearchInput
        aria-label={t('search.aria')}
        placeholder={t('search.placeholder')}
        value={search}
        onChange={onSearch}
        maxLength={80}
      />
    </div>
  );
}
