import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';

const offers = [
  ['usersThree', 'communities'],
  ['broadcast', 'communication'],
  ['desktop', 'desktop'],
] as const;

export function WelcomePage() {
  const { t } = useTranslation('firstLaunch');
  return (
    <ul className="account-first-launch-offers">
      {offers.map(([icon, offer]) => (
        <li key={offer}>
          <Icon name={icon} filled />
          <b>{t(`welcome.${offer}.title`)}</b>
          <small>{t(`welcome.${offer}.body`)}</small>
        </li>
      ))}
    </ul>
  );
}
