import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import type { MemberProfile } from '../../../records/memberProfile.ts';
import { CoverVideo } from '../cover/CoverVideo.tsx';

interface ProfileCoverProps {
  profile: MemberProfile;
  filmRevision: number;
  isOwn: boolean;
  onEdit(): void;
}

export function ProfileCover({ profile, filmRevision, isOwn, onEdit }: ProfileCoverProps) {
  const { t } = useTranslation('profile');
  const { id: userId, coverUrl } = profile;
  return (
    <div className="people-page-cover">
      <PlaceCover seed={userId} picture={coverUrl} height="tall" />
      <CoverVideo userId={userId} revision={filmRevision} />
      {isOwn && (
        <Button size="s" icon="image" onClick={onEdit}>
          {t('page.changeCover')}
        </Button>
      )}
    </div>
  );
}
