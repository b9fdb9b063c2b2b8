import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { useSignOut } from '../../session/useSignOut.tsx';
import { SetupPath, type SetupStep } from '../../setup/SetupPath.tsx';
import { isOwnComputer } from './onboardingSteps.ts';
import type { Onboarding } from './useOnboarding.ts';

const outlook = [
  { icon: 'broadcast', text: 'onboarding.power.live' },
  { icon: 'microphone', text: 'onboarding.power.voice' },
  { icon: 'chatsCircle', text: 'onboarding.power.communities' },
  { icon: 'shieldCheck', text: 'onboarding.power.safety' },
] as const;

/** Whoever has signed in with the wrong account gets out here. */
export function OnboardingPath({ onboarding: { step: current, steps } }: { onboarding: Onboarding }) {
  const { t } = useTranslation('common');
  const { t: tNavigation } = useTranslation('navigation');
  const { t: tFirstLaunch } = useTranslation('firstLaunch');
  const position = steps.indexOf(current);
  const { signOut, question } = useSignOut();
  const computer: SetupStep = {
    id: 'computer',
    icon: 'desktop',
    state: 'done',
    label: tFirstLaunch('steps.computer'),
    hint: tFirstLaunch('state.completed'),
  };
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
      steps={[
        ...(isOwnComputer ? [computer] : []),
        ...steps.map(
          ({ id, icon, label, hint }, index): SetupStep => ({
            id,
            icon,
            label: t(label),
            hint: t(hint),
            state: index < position ? 'done' : index === position ? 'current' : 'upcoming',
          }),
        ),
      ]}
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
      <Button className="account-onboarding-leave" kind="quiet" size="s" icon="logout" onClick={signOut}>
        {tNavigation('sidebar.logout')}
      </Button>
      {question}
    </SetupPath>
  );
}
