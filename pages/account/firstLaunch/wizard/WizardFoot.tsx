import { findFirstLaunchStep } from '#core/settings/firstLaunchPlan.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useNextGate } from '../useNextGate.ts';
import { useFirstLaunchSetup } from './useFirstLaunchSetup.ts';

const leaving = {
  account: 'ready.continueSetup',
  workspace: 'ready.enterZuvan',
} as const;

/** The way back and forward. Class names without an area are read by the checks of the installed application. */
export function WizardFoot({ hasFailed, onSignIn }: { hasFailed: boolean; onSignIn(): void }) {
  const { t: tAuth } = useTranslation('auth');
  const { t } = useTranslation('firstLaunch');
  const gate = useNextGate();
  const { setup, plan, change } = useFirstLaunchSetup();
  const { currentStep } = setup;
  const previous = plan.includedStepIds[plan.includedStepIds.indexOf(currentStep) - 1];
  const isLast = currentStep === 'ready';
  const needsAccount = isLast && gate === 'signIn';
  const leave = () => (gate === 'signIn' ? tAuth('login.createAccount') : t(leaving[gate]));
  return (
    <footer className="account-setup-foot first-launch-actions">
      {hasFailed && (
        <Notice tone="danger" icon="warning">
          {`${t('ready.error.save')} ${t('ready.error.retry')}`}
        </Notice>
      )}
      {previous && (
        <Button
          className="secondary"
          kind="quiet"
          size="l"
          icon="arrowLeft"
          onClick={() => change({ currentStep: previous })}
        >
          {t('actions.back')}
        </Button>
      )}
      <i />
      {findFirstLaunchStep(currentStep).canSkip && (
        <Button
          className="secondary"
          kind="quiet"
          size="l"
          onClick={() => settingsService.skipFirstLaunchSetupStep(currentStep)}
        >
          {t('actions.skipForNow')}
        </Button>
      )}
      {needsAccount && (
        // The checks sign in with an account that exists.
        <Button className="primary" size="l" onClick={onSignIn}>
          {t('ready.continueSignIn')}
        </Button>
      )}
      <Button
        key={isLast ? 'finish' : 'next'}
        className={needsAccount ? undefined : 'primary'}
        type="submit"
        kind="primary"
        size="l"
      >
        {isLast ? leave() : t('actions.continue')}
        <Icon name={isLast ? 'rocketLaunch' : 'arrowRight'} size={18} filled={isLast} />
      </Button>
    </footer>
  );
}
