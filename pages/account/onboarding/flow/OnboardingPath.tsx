import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { SetupPath } from '../../setup/SetupPath.tsx';
import { onboardingSteps } from './onboardingSteps.ts';

const outlook = [
  { icon: 'broadcast', text: 'onboarding.power.live' },
  { icon: 'microphone', text: 'onboarding.power.voice' },
  { icon: 'chatsCircle', text: 'onboarding.power.communities' },
  { icon: 'shieldCheck', text: 'onboarding.power.safety' },
] as const;

export function OnboardingPath({ stepIndex }: { stepIndex: number }) {
  const { t } = useTranslation('common');
  return (
    <SetupPath
      label={t('onboarding.makeYours')}
      caption={t('onboarding.desktop')}
      intro={
        <>
          <h2>{t('onboarding.makeYours')}</h2>
          <p>{t('onboarding.summary')}</p>
        </>
      }
      steps={onboardingSteps.map(({ id, icon, label, hint }, index) => ({
        ...{ id, icon, label: t(label), hint: t(hint) },
        state: index < stepIndex ? 'done' : index === stepIndex ? 'current' : 'upcoming',
      }))}
    >
      <section>
        <h2>{t('onboarding.power.title')}</h2>
        <ul>
          {outlook.map(({ icon, text }) => (
            <li key={text}>
              <Icon name={icon} size="sm" />
              {t(text)}
            </li>
          ))}
        </ul>
      </section>
    </SetupPath>
  );
}
