import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { FriendPerson } from '#people/relations/friendState.ts';
import { currentTheme } from '#shell/chrome/currentTheme.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { StepHeading } from '../../setup/StepHeading.tsx';
import type { OnboardingDraft } from '../onboardingDraftStore.ts';

const starts = {
  createCommunity: 'onboarding.createCommunity',
  joinInvite: 'onboarding.joinInvite',
  mentionFeed: 'onboarding.continueWithoutCommunity',
} as const;

interface FinishStepProps {
  draft: OnboardingDraft;
  people: readonly FriendPerson[];
}

export function FinishStep({ draft, people }: FinishStepProps) {
  const { t } = useTranslation('common');
  const theme = useStoreValue(currentTheme);
  const name = draft.profile.displayName.trim() || t('onboarding.finish.yourProfile');
  const followed = people.filter(({ userId }) => draft.followedUserIds.includes(userId));
  const summary: readonly { icon: IconName; value: string; label: string }[] = [
    { icon: 'userPlus', value: String(followed.length), label: t('onboarding.finish.follows') },
    {
      icon: theme === 'dark' ? 'moon' : 'sun',
      value: t(`onboarding.theme.${theme}`),
      label: t('onboarding.finish.appearance'),
    },
    {
      icon: 'usersThree',
      value: (draft.startChoice === 'mentionFeed' && draft.joinedCommunity?.name) || t(starts[draft.startChoice]),
      label: t('onboarding.finish.community'),
    },
  ];
  return (
    <>
      <StepHeading
        eyebrow={t('onboarding.finish.eyebrow')}
        title={t('onboarding.finish.title')}
        text={t('onboarding.finish.body', { name })}
      />
      <ul className="account-onboarding-summary">
        {summary.map(({ icon, value, label }) => (
          <li key={icon}>
            <Icon name={icon} filled />
            <b>{value}</b>
            <small>{label}</small>
          </li>
        ))}
      </ul>
    </>
  );
}
