import { settingsService } from '#core/settings/settingsService.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { isNewComputer } from '../../setup/isNewComputer.ts';
import { onboardingDraftStore } from '../onboardingDraftStore.ts';

export interface Step {
  readonly id: 'profile' | 'theme' | 'community' | 'follow' | 'privacy' | 'finish';
  readonly icon: IconName;
  readonly label: MessageKey<'common'>;
  readonly hint: MessageKey<'common'>;
  readonly canSkip?: true;
}

const steps: readonly Step[] = [
  { id: 'profile', icon: 'userCircle', label: 'onboarding.stepProfile', hint: 'onboarding.hint.profile' },
  { id: 'theme', icon: 'palette', label: 'onboarding.stepTheme', hint: 'onboarding.hint.theme', canSkip: true },
  {
    id: 'community',
    icon: 'usersThree',
    label: 'onboarding.stepCommunity',
    hint: 'onboarding.hint.community',
    canSkip: true,
  },
  { id: 'follow', icon: 'userPlus', label: 'onboarding.stepFollow', hint: 'onboarding.hint.follow', canSkip: true },
  {
    id: 'privacy',
    icon: 'shieldCheck',
    label: 'onboarding.stepPrivacy',
    hint: 'onboarding.hint.privacy',
    canSkip: true,
  },
  { id: 'finish', icon: 'rocketLaunch', label: 'onboarding.stepFinish', hint: 'onboarding.hint.finish' },
];

/** Whoever sets up the computer is the first with an account on it. Their mail may have started the application anew. */
export const isOwnComputer =
  isNewComputer || (settingsService.getFirstLaunchSetupState().completed && !onboardingDraftStore.hasAnybodyFinished());

/** Whoever has just set up the computer has chosen already how it looks, but not yet who may reach them. */
export const onboardingSteps = steps.filter(({ id }) => id !== (isOwnComputer ? 'theme' : 'privacy'));

/** The computer stands among the steps as well, where it has just been set up. */
export const stepsBefore = isOwnComputer ? 1 : 0;
