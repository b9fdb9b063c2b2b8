import { useLoaded } from '#core/loading/useLoaded.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { profileBadgeService } from './profileBadgeService.ts';

/** Whether others see any of one's badges. */
export function ProfileBadgeVisibilityToggle({ userId }: { userId: string }) {
  const { t } = useSettingsTranslation();
  const badges = useLoaded(userId, () => profileBadgeService.read(userId));

  async function change(showBadges: boolean) {
    const show = (areShown: boolean) => badges.update(last => ({ ...last, showBadges: areShown }));
    show(showBadges);
    const answer = await profileBadgeService.showProfileBadges(userId, showBadges);
    if (answer.ok) {
      badges.update(() => answer.data);
      return void pushToast(t('toast.profileSaved'), 'success');
    }
    show(!showBadges);
    pushFailure(answer.error);
  }
  return (
    <WhenLoaded loaded={badges} skeleton={null}>
      {({ showBadges }) => (
        <Switch
          label={t('profile.showBadges')}
          hint={t('profile.showBadgesHint')}
          checked={showBadges}
          onChange={next => void change(next)}
        />
      )}
    </WhenLoaded>
  );
}
