import { communityStore } from '#communities/joined/communityStore.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { useMeetingChat } from '../chat/useMeetingChat.ts';
import { MeetingHistoryPanel } from '../history/MeetingHistoryPanel.tsx';
import { writeMeetingLink } from '../invitations/meetingInvite.ts';
import { meetingInviteService } from '../invitations/meetingInviteService.ts';
import { writeMeetingInvitation } from '../invitations/writeMeetingInvitation.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { MeetingInvitePanel } from './MeetingInvitePanel.tsx';
import { MeetingJoinPreviewCard } from './parts/MeetingJoinPreviewCard.tsx';
import { NoiseInUse } from './parts/NoiseInUse.tsx';
import './MeetingInfoPanel.css';

/** In the order in which people ask for them. */
const named = [
  'canPublishAudio',
  'canPublishVideo',
  'canShareScreen',
  'canSendChat',
  'canRaiseHand',
  'canAdmit',
  'canManageParticipants',
  'canEndRoom',
] as const;

/** What this meeting is, what people may do in it, and how others find it. */
export function MeetingInfoPanel() {
  const { t, locale } = useTranslation('meetings');
  const { context, role, capabilities, isPlanned } = useShellValue(
    shell => shell.use(meetingSession),
    session => ({
      context: session.context,
      role: session.role,
      capabilities: session.capabilities,
      isPlanned: session.isPlanned,
    }),
  );
  // Guests from outside neither read the community's channel nor its past meetings.
  const isMember = useShellValue(
    shell => shell.use(communityStore),
    all => all.some(({ id }) => id === context?.communityId),
  );
  const chat = useMeetingChat();
  const room = useLoaded(context?.roomId, () => meetingInviteService.getJoinPreview(context?.roomId ?? ''));
  const preview = room.state === 'there' && room.data.canJoin ? room.data : undefined;
  // Another host may have planned the next meeting, or cancelled it.
  useReloadAfter(isPlanned, room.reload);
  if (!context) return null;
  const { communityId, roomId, sessionId, roomTitle } = context;
  const next = preview?.scheduledFor ? new Date(preview.scheduledFor) : undefined;
  const can = new Intl.ListFormat(getUiLanguageTag(locale), { type: 'conjunction' }).format(
    named
      .filter(name => capabilities[name] && (chat.place?.canWrite || name !== 'canSendChat'))
      .map(name => t(`can.${name}`)),
  );
  return (
    <ScrollArea className="meetings-info">
      <MeetingJoinPreviewCard context={context} preview={preview} />
      <KeyValue
        rows={[
          ...(role ? [{ label: t('info.yourRole'), value: t(`role.${role}`) }] : []),
          ...(capabilities.canPublishAudio ? [{ label: t('entry.noise'), value: <NoiseInUse /> }] : []),
        ]}
      />
      {can && <p className="meetings-info-rights">{t('info.capabilities', { list: can })}</p>}
      <Button
        icon="link"
        onClick={() => {
          const invitation = writeMeetingInvitation(
            roomTitle,
            writeMeetingLink({ communityId, roomId, sessionId }),
            locale,
          );
          void copyWithNotice(invitation, t('info.copied'));
        }}
      >
        {t('info.copyLink')}
      </Button>
      {capabilities.canInvite ? (
        <MeetingInvitePanel
          communityId={communityId}
          roomId={roomId}
          roomTitle={roomTitle}
          sessionId={sessionId}
          plannedFor={next && next.getTime() > serverClock.now() ? next : undefined}
          isPlanUnknown={!preview}
          onPlanned={room.reload}
        />
      ) : (
        <p className="meetings-info-hint">
          <Icon name="lock" size={16} />
          {t('invite.byHost')}
        </p>
      )}
      {isMember && (
        <MeetingHistoryPanel
          communityId={communityId}
          scope="mine"
          compact
          exceptSessionId={sessionId}
          roomState={preview?.scheduledFor ?? ''}
        />
      )}
    </ScrollArea>
  );
}
