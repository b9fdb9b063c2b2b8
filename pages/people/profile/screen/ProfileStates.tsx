import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { unblockPerson } from '../../relations/blocking.ts';
import { ProfileFrame } from './ProfileFrame.tsx';

export const LoadingProfile = () => (
  <ProfileFrame mode="loading">
    <PlaceCover seed="" height="page" fade />
    <Skeleton shape="line" rows={4} />
  </ProfileFrame>
);

/** Nobody is told whether the account is gone or doesn't want to be seen. */
export function UnavailableProfile() {
  const { t } = useTranslation('profile');
  return (
    <ProfileFrame mode="unavailable">
      <ErrorStateCard state="empty" icon="user" title={t('page.unavailable')} description={t('page.unavailableBody')} />
    </ProfileFrame>
  );
}

export function BlockedProfile({ person, onChanged }: { person: WorkspaceMember; onChanged(): void }) {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  return (
    <ProfileFrame name={person.displayName} mode="blocked">
      <ErrorStateCard
        state="empty"
        icon="lock"
        title={t('page.blocked')}
        description={person.username && `@${person.username}`}
        retryLabel={tCommon('action.unblock')}
        onRetry={() => void unblockPerson(shell, person).then(onChanged)}
      />
    </ProfileFrame>
  );
}
