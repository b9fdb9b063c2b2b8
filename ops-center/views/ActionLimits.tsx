import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { usePlanning } from '../frame/planningContext.ts';

const limits = ['applications', 'contracts', 'live', 'payments', 'publishing', 'messages'] as const;

/** What a plan never does by itself. */
export function ActionLimits() {
  const { t } = usePlanning();
  return (
    <>
      {limits.map(limit => (
        <ListRow
          key={limit}
          start={<Icon name="lock" size={18} />}
          title={t(`limit.${limit}`)}
          end={<Tag size="m">{t('limitOff')}</Tag>}
        />
      ))}
      <p className="planning-none">{t('safetyScope')}</p>
    </>
  );
}
