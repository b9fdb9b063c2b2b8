import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';

const hints = [
  ['checkCircle', 'rsvp'],
  ['send', 'invites'],
  ['bell', 'reminders'],
  ['calendar', 'calendar'],
] as const;

/** Says what will stand here. */
export function NothingChosen({ isWaiting }: { isWaiting: boolean }) {
  const { t } = useTranslation('events');
  if (isWaiting) return <Aside className="communities-event-aside" label={t('detail.aria')} />;
  return (
    <Aside className="communities-event-aside communities-events-nothing" label={t('detail.aria')}>
      <h2>{t('detail.emptyTitle')}</h2>
      <p>{t('detail.emptyBody')}</p>
      <ul>
        {hints.map(([icon, hint]) => (
          <li key={hint}>
            <Icon name={icon} size={16} />
            {t(`detail.hint.${hint}`)}
          </li>
        ))}
      </ul>
    </Aside>
  );
}
