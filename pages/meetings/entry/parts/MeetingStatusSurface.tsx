import { useCommunity } from '#communities/joined/useCommunity.ts';
import { useAppConnectivity } from '#core/network/useAppConnectivity.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { explainCode } from '#i18n/translation/explainCode.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { explainTimeout } from '#voice/rooms/explainTimeout.ts';
import { explainVoiceFailure } from '#voice/session/explainVoiceFailure.ts';
import { openMeetingChat } from '../../chat/openMeetingChat.ts';
import { useMeetingChat } from '../../chat/useMeetingChat.ts';
import { readBarrier } from '../../invitations/meetingJoinPreview.ts';
import type { MeetingSessionContext } from '../../model/joinRequest.ts';
import { meetingScreen } from '../../screen/meetingScreen.ts';
import { meetingSession } from '../../session/meetingSession.ts';
import { meetingInviteNavigationService } from '../meetingInviteNavigationService.ts';
import { EntryFrame } from './EntryFrame.tsx';
import { HeardElsewhere } from './HeardElsewhere.tsx';
import { findJoinStatus, type JoinStatusWord } from './joinStatus.ts';
import { MeetingTicket } from './MeetingTicket.tsx';

const underWay: readonly JoinStatusWord[] = ['connecting', 'waiting', 'admitted'];
const final: readonly JoinStatusWord[] = ['denied', 'locked', 'ended', 'removed', 'failed'];
const canAskAgain: readonly JoinStatusWord[] = ['expired', 'cancelled', 'failed', 'disconnected', 'locked'];

/** How far somebody is on their way in, and what they can do meanwhile. */
export function MeetingStatusSurface() {
  const { t, locale } = useTranslation('meetings');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const session = shell.use(meetingSession);
  const way = shell.use(meetingInviteNavigationService);
  const snapshot = useStoreValue(session);
  const isOffline = useAppConnectivity() === 'offline';
  const status = findJoinStatus(snapshot);
  const { error, context } = snapshot;
  const code = error?.providerCode ?? '';
  const barrier = readBarrier(code.replace(/^MEETING_/, ''));
  const ofVoice = code.startsWith('VOICE_') ? explainVoiceFailure({ code }) : undefined;
  function explain() {
    if (barrier !== 'other') return t(`barrier.${barrier}`);
    if (error?.code === 'MEETING_RECONNECT_FAILED')
      return t(isOffline ? 'status.failed.offline' : 'status.failed.reconnect');
    const known = explainCode(code, locale) ?? ofVoice;
    // Nobody looks for a fault in their connection because of a refusal.
    const isRefused = error?.code === 'MEETING_TOKEN_UNAVAILABLE' && code !== 'NETWORK';
    return known ?? (isRefused && t('refusal.MEETING_TOKEN_FAILED'));
  }
  const community = useCommunity(context?.communityId);
  // Guests find neither the chat nor the history again.
  const hasNothingLeft = status === 'ended' && !community;
  const timeout = community?.ownTimeout && explainTimeout(community.name, community.ownTimeout);

  /** With microphone and camera as they were. Only another meeting is looked at first. */
  function tryAgain() {
    if (status === 'failed' && session.service) void session.service.retry();
    else way.retry();
  }
  return (
    <EntryFrame>
      <MeetingTicket
        role={final.includes(status) ? 'alert' : 'status'}
        title={t(`status.${status}.title`)}
        detail={
          (status === 'failed' && explain()) ||
          (status === 'removed' && (timeout || ofVoice)) ||
          (!hasNothingLeft && t(`status.${status === 'removed' ? 'denied' : status}.text`))
        }
        actions={
          status === 'waiting' ? (
            <>
              <Button kind="quiet" onClick={way.dismiss}>
                {t('status.withdraw')}
              </Button>
              <Button onClick={shell.use(meetingScreen).putAside}>{t('status.elsewhere')}</Button>
            </>
          ) : (
            <>
              <Button kind={status === 'denied' ? 'default' : 'quiet'} onClick={way.dismiss}>
                {t('status.close')}
              </Button>
              {canAskAgain.includes(status) && (
                <Button kind="primary" onClick={tryAgain}>
                  {tCommon('action.tryAgain')}
                </Button>
              )}
              {status === 'ended' && context && community && <OpenChat meeting={context} />}
            </>
          )
        }
      >
        {underWay.includes(status) && <Progress label={t(`status.${status}.title`)} />}
        {status === 'waiting' && <HeardElsewhere />}
        {status === 'denied' && <p className="meetings-ticket-fact">{error?.note ?? t('status.denied.reason')}</p>}
      </MeetingTicket>
    </EntryFrame>
  );
}

/** Not every room has a chat. */
function OpenChat({ meeting }: { meeting: MeetingSessionContext }) {
  const { t } = useTranslation('meetings');
  const shell = useShell();
  const { place } = useMeetingChat();
  if (!place) return null;
  return (
    <Button icon="chat" onClick={() => void openMeetingChat(shell, meeting)}>
      {t('history.openChat')}
    </Button>
  );
}
