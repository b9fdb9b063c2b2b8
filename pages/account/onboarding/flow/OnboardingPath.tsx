import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { onboardingSteps } from './onboardingSteps.ts';
import './OnboardingPath.css';

const outlook = [
  { icon: 'broadcast', text: 'onboarding.power.live' },
  { icon: 'microphone', text: 'onboarding.power.voice' },
  { icon: 'chatsCircle', text: 'onboarding.power.communities' },
  { icon: 'shieldCheck', text: 'onboarding.power.safety' },
] as const;

/** How far one is. Its entries are no buttons: the way goes step by step. */
export function OnboardingPath({ stepIndex }: { stepIndex: number }) {
  const { t } = useTranslation('common');
  return (
    <div className="account-onboarding-path">
      <header>
        <BrandMark size={30} />
        <p>
          <b>Corvela</b>
          <small>{t('onboarding.desktop')}</small>
        </p>
        <h1>{t('onboarding.makeYours')}</h1>
        <p>{t('onboarding.summary')}</p>
      </header>
      <PathNav label={t('onboarding.makeYours')} next="page">
        {onboardingSteps.map(({ id, icon, label, hint }, index) => {
          const isDone = index < stepIndex;
          const isCurrent = index === stepIndex;
          return (
            <div key={id} className="ui-path" data-done={isDone} aria-current={isCurrent ? 'step' : undefined}>
              <Icon name={isDone ? 'check' : icon} size={17} filled={isCurrent} />
              <span>
                <b>{t(label)}</b>
                <small>{t(hint)}</small>
              </span>
            </div>
          );
        })}
      </PathNav>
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
    </div>
  );
}
