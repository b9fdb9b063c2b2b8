import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { ProfileMediaEditor } from '../../../media/ProfileMediaEditor.tsx';
import type { MemberProfile } from '../../../records/memberProfile.ts';
import { ProfileCoverVideoEditor } from './ProfileCoverVideoEditor.tsx';
import './PicturesDialog.css';

interface PicturesDialogProps extends DialogProps {
  profile: MemberProfile;
}

/** One's photo, one's cover and the film over it, as they look together. */
export function PicturesDialog({ profile, onClose }: PicturesDialogProps) {
  const { t } = useTranslation('profile');
  return (
    <Dialog open size="l" title={t('page.changeCover')} onClose={onClose}>
      <ProfileMediaEditor displayName={profile.displayName} />
      <ProfileCoverVideoEditor />
    </Dialog>
  );
}
