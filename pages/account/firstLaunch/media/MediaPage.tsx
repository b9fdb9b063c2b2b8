/*
 * Stacks the setup of sound, camera and screen sharing above a closing note. The sections take no
 * props and read their own stores, so they can be moved or taken out here without touching one
 * another.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { FirstLaunchAudioSetup } from './FirstLaunchAudioSetup.tsx';
import { FirstLaunchCameraSetup } from './FirstLaunchCameraSetup.tsx';
import { FirstLaunchScreenPreflight } from './FirstLaunchScreenPreflight.tsx';
import './MediaPage.css';

/** Each section ends what it has opened when it goes. */
export function MediaPage() {
  const { t } = useTranslation('firstLaunch');
  return (
    <>
      <FirstLaunchAudioSetup />
      <FirstLaunchCameraSetup />
      <FirstLaunchScreenPreflight />
      <p className="account-setup-note">
        <Icon name="lock" size="sm" />
        {t('audioVideo.localOnly')}
      </p>
    </>
  );
}
