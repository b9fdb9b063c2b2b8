import { useEffect, useState } from 'react';
import { findFirstLaunchStep, nextIncludedStep } from '#core/settings/firstLaunchPlan.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Lazy, preloadLater } from '#shell/kernel/Lazy.tsx';
import type { FirstAction } from '#shell/navigation/navigationServices.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { useKeptInvitation } from '../../invited/useKeptInvitation.ts';
import { Lake } from '../../setup/Lake.tsx';
import { SetupFrame } from '../../setup/SetupFrame.tsx';
import { StepHeading } from '../../setup/StepHeading.tsx';
import { wantsAccount } from '../firstLaunchCheck.ts';
import { useNextGate } from '../useNextGate.ts';
import { LanguageChoice } from './LanguageChoice.tsx';
import { Shore } from './Shore.tsx';
import { useFirstLaunchSetup } from './useFirstLaunchSetup.ts';
import { WizardFoot } from './WizardFoot.tsx';
import { WizardPath } from './WizardPath.tsx';
import { wizardSteps } from './wizardSteps.ts';
import '#ui/controls/Heard.css';
import './FirstLaunchSetup.css';

/** Answers whether the setup could be stored. */
export function FirstLaunchSetup({ onFinish }: { onFinish(action?: FirstAction): boolean }) {
  const { t } = useTranslation('firstLaunch');
  const { setup, plan, progress, change } = useFirstLaunchSetup();
  const [hasFailed, setFailed] = useState(false);
  const { currentStep } = setup;
  const { texts, page, view, sun, boat } = wizardSteps[currentStep];
  const pageId = `first-launch-${currentStep}`;
  const next = nextIncludedStep(currentStep, plan.includedStepIds);
  const invitation = useKeptInvitation();
  const isChoice = currentStep === 'personalize';
  const needsAccount = useNextGate() === 'signIn';
  const finish = (action?: FirstAction) => setFailed(!onFinish(action));
  function leave(isNew: boolean) {
    wantsAccount.set(isNew);
    finish();
  }

  // Each step is there as soon as somebody wants it.
  useEffect(() => preloadLater(Object.values(wizardSteps).flatMap(({ page, view }) => [page, view])), []);

  return (
    <SetupFrame
      className="first-launch-setup"
      label={t('setupLabel')}
      step={currentStep}
      pageId={pageId}
      onGoOn={() => (next ? change({ currentStep: next.id }) : leave(needsAccount))}
      path={<WizardPath />}
      foot={<WizardFoot hasFailed={hasFailed} onSignIn={() => leave(false)} />}
      view={
        <div className="account-setup-view">
          <Lake sun={sun} boat={boat} isEvening={currentStep === 'ready'} nearShore={<Shore step={currentStep} />} />
          <Lazy load={view} props={{ onFinish: finish }} />
          <LanguageChoice />
        </div>
      }
    >
      <p className="ui-heard" role="status">
        {`${t('progress.step', progress)}: ${t(findFirstLaunchStep(currentStep).labelKey)}`}
      </p>
      <StepHeading
        id={`${pageId}-heading`}
        eyebrow={t(`${texts}.eyebrow`)}
        title={t(`${texts}.title`)}
        text={[t(`${texts}.body`), isChoice && t('personalize.multiSelectHint')].filter(Boolean).join(' ')}
      />
      {invitation && (
        <Notice tone="success" icon="checkCircle">
          {invitation}
        </Notice>
      )}
      <Lazy load={page} props={{}} />
    </SetupFrame>
  );
}
