import { useEffect, useState } from 'react';
import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { suggestFriends } from '#people/friends/suggestFriends.ts';
import { friendService } from '#people/relations/friendService.ts';
import type { FriendPerson } from '#people/relations/friendState.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { OwnPrivacy } from '../../setup/OwnPrivacy.tsx';
import { SetupFrame } from '../../setup/SetupFrame.tsx';
import { StepHeading } from '../../setup/StepHeading.tsx';
import type { OnboardingState } from '../onboardingService.ts';
import { OnboardingCommunityStep } from '../steps/OnboardingCommunityStep.tsx';
import { OnboardingFinishStep } from '../steps/OnboardingFinishStep.tsx';
import { OnboardingFollowStep } from '../steps/OnboardingFollowStep.tsx';
import { OnboardingProfileStep } from '../steps/OnboardingProfileStep.tsx';
import { OnboardingThemeStep } from '../steps/OnboardingThemeStep.tsx';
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

const mostSuggested = 10;

/** Short steps: who one is, how it looks, where one begins, whom one follows. All is stored at the end. */
export function OnboardingFlow({ known: begun, onDone }: OnboardingFlowProps) {
  const { t } = useTranslation('common');
  const { t: tFirstLaunch } = useTranslation('firstLaunch');
  const shell = useShell();
  const friends = shell.use(friendService);
  const state = useStoreValue(friends);
  const [known, setKnown] = useState<readonly FriendPerson[]>([]);
  const suggested = isReleaseFeatureEnabled('friends') ? suggestFriends(shell, state, mostSuggested) : [];
  const onboarding = useOnboarding(begun, suggested.length > 0 || state.reading === 'waiting', onDone);
  const { draft, step } = onboarding;
  const people = [...known.filter(({ userId }) => !suggested.some(person => person.userId === userId)), ...suggested];
  const communities = useFirstCommunities(step.id === 'community', ({ id, name }) => {
    onboarding.change({ joinedCommunity: { id, name } });
    // One knows people through the communities that one shares.
    void friends.refresh();
  });
  useEffect(() => void friends.refresh(), [friends]);

  return (
    <SetupFrame
      className="onboarding-wizard"
      label={t('onboarding.makeYours')}
      step={step.id}
      onGoOn={onboarding.goOn}
      path={<OnboardingPath onboarding={onboarding} />}
      foot={<OnboardingFoot onboarding={onboarding} isJoining={communities.joiningId !== undefined} />}
      view={<OnboardingView onboarding={onboarding} communities={communities} people={people} />}
    >
      {step.id === 'profile' && <OnboardingProfileStep onboarding={onboarding} />}
      {step.id === 'theme' && <OnboardingThemeStep />}
      {step.id === 'community' && <OnboardingCommunityStep onboarding={onboarding} communities={communities} />}
      {step.id === 'follow' && (
        <OnboardingFollowStep
          onboarding={onboarding}
          people={people}
          isWaiting={state.reading === 'waiting'}
          onFound={person => setKnown(all => [person, ...all.filter(({ userId }) => userId !== person.userId)])}
        />
      )}
      {step.id === 'privacy' && (
        <>
          <StepHeading
            eyebrow={tFirstLaunch('privacy.eyebrow')}
            title={tFirstLaunch('privacy.title')}
            text={tFirstLaunch('privacy.body')}
          />
          <OwnPrivacy />
        </>
      )}
      {step.id === 'finish' && <OnboardingFinishStep draft={draft} people={people} />}
    </SetupFrame>
  );
}
