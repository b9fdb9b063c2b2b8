import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { profileBadgeService } from './profileBadgeService.ts';

/** Whether others see any of one's badges. */
export function ProfileBadgeVisibilityToggle({ userId }: { userId: string }) {
  const { t } = useTranslation('profile');
  const badges = useLoaded(userId, () => profileBadgeService.read(userId));

  async function change(showBadges: boolean) {
    const show = (areShown: boolean) => badges.update(last => ({ ...last, showBadges: areShown }));
    show(showBadges);
    const answer = await profileBadgeService.showProfileBadges(userId, showBadges);
    if (answer.ok) return badges.update(() => answer.data);
    show(!showBadges);
    pushFailure(answer.error);
  }
  return (
    <WhenLoaded loaded={badges} skeleton={null}>
      {({ showBadges }) => (
        <Switch label={t('badges.showAll')} checked={showBadges} onChange={next => void change(next)} />
      )}
    </WhenLoaded>
  );
}
