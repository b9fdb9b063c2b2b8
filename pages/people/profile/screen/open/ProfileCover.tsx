import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { ProfileCoverImage } from '../../../media/ProfileCoverImage.tsx';
import type { MemberProfile } from '../../../records/memberProfile.ts';
import { CoverVideo } from '../cover/CoverVideo.tsx';

interface ProfileCoverProps {
  profile: MemberProfile;
  isOwn: boolean;
  onEdit(): void;
}

export function ProfileCover({ profile, isOwn, onEdit }: ProfileCoverProps) {
  const { t } = useTranslation('profile');
  const { id: userId, coverUrl } = profile;
  return (
    <div className="people-page-cover">
      <ProfileCoverImage userId={userId} fallbackUrl={coverUrl} />
      <CoverVideo userId={userId} />
      {isOwn && (
        <Button size="s" icon="image" onClick={onEdit}>
          {t('page.changeCover')}
        </Button>
      )}
    </div>
  );
}
