import { useChoices } from '#core/loading/useChoices.ts';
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
  const choices = useChoices<boolean>();
  const badges = useLoaded(userId, () => profileBadgeService.read(userId));

  async function change(showBadges: boolean) {
    const answer = await profileBadgeService.showProfileBadges(userId, showBadges);
    if (!answer.ok) return pushFailure(answer.error);
    badges.update(() => answer.data);
    pushToast(t('toast.profileSaved'), 'success');
  }
  return (
    <WhenLoaded loaded={badges} skeleton={null}>
      {({ showBadges }) => (
        <Switch
          label={t('profile.showBadges')}
          hint={t('profile.showBadgesHint')}
          checked={choices.show(userId, showBadges)}
          onChange={next => void choices.choose(userId, next, change(next))}
        />
      )}
    </WhenLoaded>
  );
}
