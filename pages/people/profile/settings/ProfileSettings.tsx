import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { LegalNameSwitch } from '../../badges/LegalNameSwitch.tsx';
import { profileService } from '../../records/profileService.ts';
import { PlanBadgeSwitch } from './PlanBadgeSwitch.tsx';
import { ProfileForm } from './ProfileForm.tsx';

/** What people say of themselves. */
export function ProfileSettings() {
  const { userId } = useShell();
  const own = useLoaded(userId, () => profileService.getProfileById(userId));
  return (
    <WhenLoaded loaded={own}>
      {profile =>
        profile && (
          <>
            <section>
              <LegalNameSwitch userId={userId} />
              <PlanBadgeSwitch userId={userId} />
            </section>
            <ProfileForm profile={profile} onSaved={next => own.update(() => next)} />
          </>
        )
      }
    </WhenLoaded>
  );
}
