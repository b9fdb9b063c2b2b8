import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { BadgesSwitch } from '../badges/BadgesSwitch.tsx';
import { LegalNameSwitch } from '../badges/LegalNameSwitch.tsx';
import { ProfileMediaEditor } from '../media/ProfileMediaEditor.tsx';
import { PlanBadgeSwitch } from '../profile/PlanBadgeSwitch.tsx';
import { profileService } from '../records/profileService.ts';
import { Availability } from './Availability.tsx';
import { ProfileForm } from './ProfileForm.tsx';
import './ProfileSettings.css';

/** How others see the signed-in person: the settings' section about it. */
export function ProfileSettings() {
  const { userId } = useShell();
  const profile = useLoaded(userId, profileService.getCurrentProfile);
  return (
    <>
      <ProfileMediaEditor />
      <Availability />
      {/* Otherwise each of them would say the same as the profile below. */}
      {profile.state !== 'failed' && (
        <section>
          <LegalNameSwitch userId={userId} />
          <PlanBadgeSwitch userId={userId} />
          <BadgesSwitch userId={userId} />
        </section>
      )}
      <WhenLoaded loaded={profile} skeleton={<Skeleton rows={5} />}>
        {record => record && <ProfileForm record={record} onSave={saved => profile.update(() => saved)} />}
      </WhenLoaded>
    </>
  );
}
