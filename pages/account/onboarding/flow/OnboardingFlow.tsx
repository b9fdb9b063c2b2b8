import { useEffect, useRef } from 'react';
import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { friendService } from '#people/relations/friendService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Sheet } from '#ui/layout/Sheet.tsx';
import type { OnboardingState } from '../onboardingService.ts';
import { CommunityStep } from '../steps/CommunityStep.tsx';
import { FinishStep } from '../steps/FinishStep.tsx';
import { FollowStep } from '../steps/FollowStep.tsx';
import { ProfileStep } from '../steps/ProfileStep.tsx';
import { ThemeStep } from '../steps/ThemeStep.tsx';
import { OnboardingFoot } from './OnboardingFoot.tsx';
import { OnboardingPath } from './OnboardingPath.tsx';
import { OnboardingView } from './OnboardingView.tsx';
import { useFirstCommunities } from './useFirstCommunities.ts';
import { useOnboarding } from './useOnboarding.ts';
import './OnboardingFlow.css';

interface OnboardingFlowProps {
  known: OnboardingState;
  onDone(): void;
}

/** Five short steps: who one is, how it looks, where one begins, whom one follows. All is stored at the end. */
export function OnboardingFlow({ known, onDone }: OnboardingFlowProps) {
  const { t } = useTranslation('common');
  const shell = useShell();
  const onboarding = useOnboarding(known, onDone);
  const { draft, step } = onboarding;

  const friends = shell.use(friendService);
  const { suggestions, reading } = useStoreValue(friends);
  const people = isReleaseFeatureEnabled('friends') ? suggestions : [];
  const communities = useFirstCommunities(step.id === 'community', ({ id, name }) => {
    onboarding.change({ joinedCommunity: { id, name } });
    // One knows people through the communities that one shares.
    void friends.refresh();
  });
  useEffect(() => void friends.refresh(), [friends]);

  const body = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each step begins at its top
  useEffect(() => {
    const first = body.current?.querySelector<HTMLElement>('[data-first-focus]') ?? body.current?.querySelector('h2');
    first?.focus();
    body.current?.scrollTo(0, 0);
  }, [step]);

  return (
    <main className="account-onboarding" aria-label={t('onboarding.makeYours')}>
      <OnboardingPath stepIndex={onboarding.stepIndex} />
      <Sheet className="onboarding-wizard">
        <form
          onSubmit={event => {
            event.preventDefault();
            // A dialog over it has a form of its own, which React reports here as well.
            if (event.target === event.currentTarget) onboarding.goOn();
          }}
        >
          <div ref={body} className="account-onboarding-body">
            {step.id === 'profile' && <ProfileStep onboarding={onboarding} />}
            {step.id === 'theme' && <ThemeStep />}
            {step.id === 'community' && <CommunityStep onboarding={onboarding} communities={communities} />}
            {step.id === 'follow' && (
              <FollowStep onboarding={onboarding} people={people} isWaiting={reading === 'waiting'} />
            )}
            {step.id === 'finish' && <FinishStep draft={draft} people={people} />}
          </div>
          <OnboardingFoot onboarding={onboarding} isJoining={communities.joiningId !== undefined} />
        </form>
        <OnboardingView onboarding={onboarding} communities={communities} people={people} />
      </Sheet>
    </main>
  );
}
