import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { LegalNameVisibilityCard } from '../badges/LegalNameVisibilityCard.tsx';
import { ProfileBadgeVisibilityToggle } from '../badges/ProfileBadgeVisibilityToggle.tsx';
import { ProfileMediaEditor } from '../media/ProfileMediaEditor.tsx';
import { useProfileChange } from '../media/useProfileChange.ts';
import { PlanBadgeToggle } from '../profile/PlanBadgeToggle.tsx';
import { profileService } from '../records/profileService.ts';
import { Availability } from './Availability.tsx';
import { ProfileForm } from './ProfileForm.tsx';
import './ProfileSettings.css';

/** How others see the signed-in person: the settings' section about it. */
export function ProfileSettings() {
  const { t } = useTranslation('profile');
  const { userId } = useShell();
  const profile = useLoaded(userId, profileService.getCurrentProfile);
  // Whoever writes on at another device begins with what stands there now.
  useProfileChange(userId, profile.reload);
  return (
    <>
      <ProfileMediaEditor />
      <Availability />
      {/* Otherwise each of them would say the same as the profile below. */}
      {profile.state !== 'failed' && (
        <section>
          <LegalNameVisibilityCard userId={userId} />
          <PlanBadgeToggle userId={userId} />
          <ProfileBadgeVisibilityToggle userId={userId} />
        </section>
      )}
      <WhenLoaded
        loaded={profile}
        topic="ownRefusal"
        failure={t('refusal.PROFILE_FETCH_FAILED')}
        skeleton={<Skeleton rows={5} />}
      >
        {record => record && <ProfileForm record={record} onSave={saved => profile.update(() => saved)} />}
      </WhenLoaded>
    </>
  );
}
