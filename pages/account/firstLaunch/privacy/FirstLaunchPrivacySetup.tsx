import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { OwnPrivacy } from '../../setup/OwnPrivacy.tsx';
import { WithAccount } from './AccountShell.tsx';
import './FirstLaunchPrivacySetup.css';

const helps = [
  ['ban', 'block'],
  ['bellOff', 'mute'],
  ['flag', 'report'],
] as const;

export function FirstLaunchPrivacySetup() {
  const { t } = useTranslation('firstLaunch');
  return (
    <>
      <WithAccount otherwise={null}>
        <OwnPrivacy />
      </WithAccount>
      <section>
        <GroupHeading hint={t('privacy.safety.body')}>{t('privacy.safetyLegend')}</GroupHeading>
        <ul className="account-privacy-helps">
          {helps.map(([icon, help]) => (
            <li key={help}>
              <Icon name={icon} size={17} />
              <b>{t(`privacy.safety.${help}`)}</b>
              <small>{t(`privacy.safety.${help}Hint`)}</small>
            </li>
          ))}
        </ul>
      </section>
    </>
  );
}
