import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import type { MemberProfile, ProfileActivity } from '../../../records/memberProfile.ts';
import { AudienceChoice } from '../../AudienceChoice.tsx';
import type { ProfileCards } from '../../profileCards.ts';
import { Nothing } from './Nothing.tsx';
import './RecentActivity.css';

interface RecentActivityProps {
  profile: MemberProfile;
  /** Whom the owner shows it to; missing for others, who see what they may. */
  access: ProfileCards['cards']['timeline'];
}

const mostShown = 12;

/** What somebody wrote where this viewer may read it. */
export function RecentActivity({ profile, access }: RecentActivityProps) {
  const { t } = useTranslation('profile');
  if (!access) return null;
  const activities = profile.activities.slice(0, mostShown);
  return (
    <section>
      <div className="people-page-heading">
        <h2>{t('page.activity')}</h2>
        {access !== true && <AudienceChoice card="timeline" audience={access} />}
      </div>
      {activities.length ? (
        activities.map(activity => <Activity key={activity.id} activity={activity} />)
      ) : (
        <Nothing scene="bench" title={t('page.noActivity')} text={t('page.noActivityBody')} />
      )}
    </section>
  );
}

function Activity({ activity }: { activity: ProfileActivity }) {
  const { locale } = useTranslation('profile');
  const shell = useShell();
  const { communityId = '', channelId, messageId, title, preview, createdAt } = activity;
  const place = { communityId, ...(channelId && { channelId }), ...(messageId && { messageId }) };
  return (
    <button
      type="button"
      className="people-page-did"
      onClick={() => void openDeepLink(shell, { type: 'community', ...place })}
    >
      <small>
        <b>{title}</b>
        <time dateTime={createdAt}>{dateTimeService.formatRelativeTime(createdAt, { locale })}</time>
      </small>
      <span>{preview}</span>
    </button>
  );
}
