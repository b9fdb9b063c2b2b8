import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { ShownFilter } from './EventFilters.tsx';

interface NoEventsProps {
  filter: ShownFilter;
  isSearch: boolean;
  onCreate(): void;
}

export function NoEvents({ filter, isSearch, onCreate }: NoEventsProps) {
  const { t } = useTranslation('events');
  const topic = filter === 'discover' || filter === 'saved' || isSearch ? 'default' : filter;
  const mayCreate = ['created', 'upcoming', 'discover'].includes(filter) && !isSearch;
  return (
    <EmptyRoom
      scene={isSearch ? 'telescope' : 'calendar'}
      title={t(`empty.${topic}.title`)}
      text={t(`empty.${topic}.body`)}
      verb={t('action.createEvent')}
      onAct={mayCreate ? onCreate : undefined}
    />
  );
}
