import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { MemberProfile } from '../../../records/memberProfile.ts';
import { AudienceChoice } from '../../AudienceChoice.tsx';
import type { ProfileActivityCardSet } from '../../profileCards.ts';
import { Activity } from './Activity.tsx';
import { Nothing } from './Nothing.tsx';
import { useActivityPictures } from './useActivityPictures.ts';

interface ProfileRecentActivityProps {
  profile: MemberProfile;
  /** Whom the owner shows it to; missing for others, who see what they may. */
  access: ProfileActivityCardSet['cards']['timeline'];
}

const mostShown = 8;

/** What somebody wrote where this viewer may read it. */
export function ProfileRecentActivity({ profile, access }: ProfileRecentActivityProps) {
  const { t } = useTranslation('profile');
  const activities = access ? profile.activities.slice(0, mostShown) : [];
  const picturesOf = useActivityPictures(activities);
  if (!access) return null;
  return (
    <section>
      <div className="people-page-heading">
        <h2>
          {t('page.activity')} <small>{activities.length}</small>
        </h2>
        {access !== true && <AudienceChoice card="timeline" audience={access} />}
      </div>
      {activities.length ? (
        activities.map(activity => <Activity key={activity.id} activity={activity} pictures={picturesOf(activity)} />)
      ) : (
        <Nothing scene="bench" title={t('page.noActivity')} text={t('page.noActivityBody')} />
      )}
    </section>
  );
}
