import { CommunityCover, CommunityMark } from '#communities/branding/CommunityArt.tsx';
import { serverClock } from '#core/backend/serverClock.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import type { MeetingJoinPreview } from '../../invitations/meetingJoinPreview.ts';
import { namePolicy } from '../../model/joinPolicy.ts';
import type { MeetingSessionContext } from '../../model/joinRequest.ts';
import { meetingSession } from '../../session/meetingSession.ts';
import { useMeetingCommunity } from '../../session/useMeetingCommunity.ts';
import './MeetingJoinPreviewCard.css';

interface MeetingCardProps {
  context: MeetingSessionContext;
  /** What others find when they follow its link, once that is known. */
  preview: Extract<MeetingJoinPreview, { canJoin: true }> | undefined;
}

/** The meeting at a glance: where it is, who leads it, and who can come. */
export function MeetingJoinPreviewCard({ context, preview }: MeetingCardProps) {
  const { t, locale } = useTranslation('meetings');
  const { t: tCommunity } = useTranslation('community');
  const { t: tFeed } = useTranslation('feed');
  const community = useMeetingCommunity(context);
  const { isLocked, present } = useShellValue(
    shell => shell.use(meetingSession),
    session => ({
      isLocked: session.isLocked,
      present: session.participants.find(person => person.role === 'host')?.displayName,
    }),
  );
  const host = present ?? preview?.hostName;
  const { scheduledFor, joinPolicy = 'members', hasWaitingRoom } = preview ?? {};
  const isNext = scheduledFor ? Date.parse(scheduledFor) > serverClock.now() : false;
  return (
    <section className="meetings-card" aria-labelledby="meeting-card-title">
      {community && <CommunityCover community={community} fade />}
      <div className="meetings-card-place">
        {community && <CommunityMark community={community} size={34} />}
        <Tag tone={isLocked ? 'warning' : 'live'}>{isLocked ? t('info.locked') : tFeed('home.liveNowTitle')}</Tag>
      </div>
      <h2 id="meeting-card-title">{context.roomTitle}</h2>
      <p>{context.communityName}</p>
      <KeyValue
        rows={[
          ...(host ? [{ label: t('role.host'), value: host }] : []),
          ...(scheduledFor
            ? [
                {
                  label: t(isNext ? 'schedule.title' : 'schedule.starts'),
                  value: dateTimeService.formatCompactDateTime(scheduledFor, { locale }),
                },
              ]
            : []),
          // Guests have come by their invitation, whoever else may.
          ...(preview && !preview.isGuest
            ? [{ label: tCommunity('rooms.guestPolicy'), value: namePolicy(joinPolicy, locale) }]
            : []),
          ...(preview
            ? [{ label: t('entry.waitingRoom'), value: t(hasWaitingRoom ? 'info.admitted' : 'info.noWaitingRoom') }]
            : []),
        ]}
      />
    </section>
  );
}
