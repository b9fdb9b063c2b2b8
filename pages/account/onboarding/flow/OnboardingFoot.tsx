import { findMeetingLink, readWayIn } from '#communities/invitations/inviteLink.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { explainFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { stepsBefore } from './onboardingSteps.ts';
import type { Onboarding } from './useOnboarding.ts';

interface OnboardingFootProps {
  onboarding: Onboarding;
  isJoining: boolean;
}

/** What is in the way of finishing, and the way back and forward. */
export function OnboardingFoot({ onboarding, isJoining }: OnboardingFootProps) {
  const { t, locale } = useTranslation('common');
  const { t: tAuth } = useTranslation('auth');
  const { draft, step, steps, stepIndex, isSaving, isAccepted, isProfileValid, problem } = onboarding;
  const isLast = step.id === 'finish';
  const isBusy = isSaving || isJoining;
  const { startChoice, inviteCode = '' } = draft;
  const isInvited = (readWayIn(inviteCode) ?? findMeetingLink(inviteCode)) !== undefined;
  const lacksCode = step.id === 'community' && startChoice === 'joinInvite' && !isInvited;
  const canGoOn = !(step.id === 'profile' && !isProfileValid) && !lacksCode;
  const progress = { current: stepsBefore + steps.indexOf(step) + 1, total: stepsBefore + steps.length };

  function skip() {
    if (step.id === 'community') onboarding.change({ startChoice: 'mentionFeed', inviteCode: '' });
    onboarding.goTo(stepIndex + 1);
  }
  return (
    <footer className="account-setup-foot">
      {isLast && <Obstacle onboarding={onboarding} />}
      {problem?.kind === 'setup' && problem.error.code !== 'ONBOARDING_USERNAME_TAKEN' && (
        <Notice tone="danger" icon="warning">
          {explainFailure(problem.error, locale, false, 'onboardingSetup', tAuth('onboardingSetup.failed'))}
        </Notice>
      )}
      {stepIndex > 0 && (
        <Button
          kind="quiet"
          size="l"
          icon="arrowLeft"
          disabled={isBusy || isAccepted}
          onClick={() => onboarding.goTo(stepIndex - 1)}
        >
          {t('action.back')}
        </Button>
      )}
      <span
        role="progressbar"
        aria-valuemin={1}
        aria-valuemax={progress.total}
        aria-valuenow={progress.current}
        aria-label={t('onboarding.stepCount', progress)}
      >
        {t('onboarding.stepCount', progress)}
      </span>
      {step.canSkip && (
        <Button kind="quiet" size="l" disabled={isBusy} onClick={skip}>
          {t('onboarding.skip')}
        </Button>
      )}
      <Button
        key={isLast ? 'finish' : 'next'}
        type="submit"
        kind="primary"
        size="l"
        className="onboarding-primary"
        busy={isSaving}
        disabled={isLast ? !isProfileValid && !isAccepted : !canGoOn || isBusy}
      >
        {isLast ? t(isSaving ? 'onboarding.saving' : 'onboarding.finish') : t('action.next')}
        <Icon name={isLast ? 'rocketLaunch' : 'arrowRight'} size={18} filled={isLast} />
      </Button>
    </footer>
  );
}

/** Leads to what has to change before the setup can be stored, or lets go of a photo that can't be. */
function Obstacle({ onboarding }: { onboarding: Onboarding }) {
  const { t } = useTranslation('auth');
  const { availability, isProfileValid, isAccepted, problem } = onboarding;
  if (problem?.kind === 'photo') {
    const action = { label: t('approved.removePhoto'), onSelect: () => onboarding.setPhoto(undefined) };
    return (
      <Notice tone="danger" icon="warning" action={action}>
        {t('approved.photoError')}
      </Notice>
    );
  }
  if (isProfileValid || isAccepted) return null;
  if (['CHECKING', 'UNKNOWN', 'RATE_LIMITED'].includes(availability)) return <Notice>{t('approved.checking')}</Notice>;
  return (
    <Notice
      tone="warning"
      icon="at"
      action={{ label: t('approved.handleUnavailable'), onSelect: () => onboarding.goTo(0) }}
    >
      {t(availability === 'TAKEN' ? 'approved.handleTaken' : 'approved.profileTitle')}
    </Notice>
  );
}
