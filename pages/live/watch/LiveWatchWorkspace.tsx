/*
 * Puts one stream on the screen, with its player, details, captions, gifts and chat. A watching
 * object made once per mount supplies the state and the actions, and effects start it and retry it
 * when the connection returns. From its session, phase and queue the component chooses between a
 * queue card, an end card, a failure and the player. What surrounds the player goes by a deferred
 * copy of the session and so may appear a render later. Gifts and chat take turns beside the page,
 * with gifts going first.
 */
import { useDeferredValue, useEffect, useState } from 'react';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { LiveGiftOverlay } from '#creator/gifts/LiveGiftOverlay.tsx';
import { receivedGiftsText } from '#creator/gifts/receivedGiftsText.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { UnreadButton } from '#ui/controls/UnreadButton.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Aside, Page } from '#ui/layout/Sheet.tsx';
import { isAsideOverPage } from '#ui/layout/useAsideLayer.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { RoomWatchers } from '#voice/aside/RoomWatchers.tsx';
import { ViewerInStreamAd } from '../ads/ViewerInStreamAd.tsx';
import { LiveCaptionPanel } from '../captions/LiveCaptionPanel.tsx';
import { LiveWatchChat } from '../chat/LiveWatchChat.tsx';
import { ShowChatButton } from '../chat/ShowChatButton.tsx';
import { clipsAvailable } from '../clips/clipsAvailable.ts';
import { LiveQueueCard } from '../queue/LiveQueueCard.tsx';
import { LiveRecordingPanel } from '../replays/LiveRecordingPanel.tsx';
import { liveNowText } from '../texts/liveNowText.ts';
import { liveWatching } from './liveWatching.ts';
import { isBlockedWatchPhase } from './liveWatchModel.ts';
import { LiveWatchClosed } from './screen/LiveWatchClosed.tsx';
import { LiveWatchEndedCard } from './screen/LiveWatchEndedCard.tsx';
import { LiveWatchInfo } from './screen/LiveWatchInfo.tsx';
import { LiveWatchPlayer } from './screen/LiveWatchPlayer.tsx';
import { leaveOtherRoom } from './screen/leaveOtherRoom.ts';
import { OwnShareDetails } from './screen/OwnShareDetails.tsx';
import { useChatPanel } from './screen/useChatPanel.ts';
import { useOwnGifts } from './screen/useOwnGifts.ts';
import { useWatchProbe } from './screen/useWatchProbe.ts';
import { useWatchSound } from './screen/useWatchSound.ts';
import './LiveWatchWorkspace.css';

/**
 * Imported only once the dock is to be shown, as it is needed just by broadcasters who open their
 * gifts.
 */
const loadGiftDock = async () => (await import('#creator/gifts/CreatorGiftDock.tsx')).CreatorGiftDock;

/**
 * Watching is tied to the first id it gets, so a caller that changes the stream has to mount the
 * component anew, for example with a key.
 */
interface LiveWatchWorkspaceProps {
  /** Another one needs a screen of its own. */
  liveSessionId: string;
  onBack(): void;
}

/** The screen of one stream: its picture, who shows it, and the chat beside it. */
export function LiveWatchWorkspace({ liveSessionId, onBack }: LiveWatchWorkspaceProps) {
  const shell = useShell();
  const { t } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  const { t: tGifts } = receivedGiftsText.useTexts();
  const isOverPage = useStoreValue(isAsideOverPage);
  // The initializer runs once per mount, so the object survives later renders. New values of
  // liveSessionId or onBack don't reach it.
  const [watching] = useState(() =>
    shell.use(liveWatching)(liveSessionId, { leaveOtherRoom: () => leaveOtherRoom(shell), onStay: onBack }),
  );
  // The function that start returns is the effect's cleanup, so watching stops when the screen
  // goes away.
  useEffect(() => watching.start(), [watching]);
  useWatchProbe();
  const watch = useStoreValue(watching);
  // Only a watch that was cut off is retried. A stream that was left or failed for another reason
  // waits for the person.
  useRetryWhenBack(() => watch.isCutOff && watching.retry());
  const sound = useWatchSound(watching.setVolume);
  const chat = useChatPanel();

  // Held in state and not in a ref: once the element is there, the component draws again and the
  // caption panel receives its target.
  const [captionPlace, setCaptionPlace] = useState<HTMLElement | null>(null);
  // Set by the ad through onCover, and passed on to hide the captions laid over the picture.
  const [isCovered, setCovered] = useState(false);

  const { session, phase, queue } = watch;
  const isOwn = session?.broadcasterUserId === shell.userId;
  // Used in two places: as the whole screen, or where the player would be while the rest stays.
  const failure = (
    <LiveWatchClosed phase={phase} errorCode={watch.joinErrorCode} onRetry={watching.retry} onBack={onBack} />
  );
  async function leaveQueue() {
    // Leaves the screen only when the queue was really left. Otherwise the person keeps their
    // place in view and gets a message.
    if (await watching.leaveQueue()) onBack();
    else pushToast(t('watch.actionFailed'), 'error');
  }
  // Being queued, ended or blocked each rules out the picture, even when a session is known.
  const isShown = session !== null && !queue && phase !== 'ended' && !isBlockedWatchPhase(phase);
  // The picture comes first: what stands around it is drawn while the way into the room is being found.
  const stream = useDeferredValue(isShown ? session : undefined);
  // Without an id for viewers, so that gifts are followed only for the person's own stream.
  const gifts = useOwnGifts(isOwn ? stream?.id : undefined);
  // An open chat stays hidden behind open gifts, so gifts are closed first. The chat is toggled
  // only if it was closed, as otherwise the call would close it.
  function showChat() {
    if (gifts.isOpen) gifts.toggle();
    if (!chat.isOpen) chat.toggle();
  }
  // The order counts: a queue goes before all else, then an ended stream with its session. What
  // remains and can't be shown is a failure, unless it's still loading.
  function showStream() {
    if (queue) return <LiveQueueCard place={queue} onLeave={leaveQueue} />;
    if (phase === 'ended' && session) return <LiveWatchEndedCard session={session} onBack={onBack} />;
    if (!isShown && phase !== 'loading') return failure;
    // Reached while loading or with a session to show. An error that isn't a blocking phase
    // replaces only the player here, so the details below it stay.
    return (
      <ScrollArea>
        {watch.hasReservedSeat && <Notice icon="check">{tLive('queue.rodozodNote')}</Notice>}
        {phase === 'error' ? (
          <div className="live-watch-failed">{failure}</div>
        ) : (
          <LiveWatchPlayer watch={watch} sound={sound} chat={chat} onLeave={onBack}>
            <div ref={setCaptionPlace} className="live-player-captions" />
            {stream && <LiveGiftOverlay sessionId={stream.id} isSilent={sound.isSilent} />}
            {phase === 'live' && !isOwn && (
              <ViewerInStreamAd sessionId={liveSessionId} revision={watch.adRevision} onCover={setCovered} />
            )}
          </LiveWatchPlayer>
        )}
        {stream && <LiveWatchInfo session={stream} screen={watch.screen} />}
        {stream && isOwn && <OwnShareDetails session={stream} />}
        {stream && isOwn && <RoomWatchers channelId={stream.channelId} />}
        {stream && isOwn && clipsAvailable() && <LiveRecordingPanel liveId={stream.id} />}
        {stream && (
          <LiveCaptionPanel
            sessionId={stream.id}
            manage={isOwn}
            overlayTarget={captionPlace}
            overlayHidden={isCovered}
          />
        )}
      </ScrollArea>
    );
  }
  // The header and the asides depend on the deferred stream. Until it arrives, an empty aside
  // holds the chat's place, and it gives way to the real chat in the same render.
  return (
    <>
      <Page ref={takeLostFocus} tabIndex={-1} label={t('title')} className="live-watch">
        <header className="live-watch-header">
          <Button kind="quiet" icon="chevronLeft" onClick={onBack}>
            {t('title')}
          </Button>
          {gifts.canOpen && (
            <UnreadButton
              icon="gift"
              label={tGifts('open')}
              unread={gifts.hasUnread}
              data-opens-aside
              onClick={gifts.toggle}
            />
          )}
          {stream && !(chat.isOpen && !gifts.isOpen) && (
            <ShowChatButton ownStreamId={isOwn ? stream.id : undefined} onClick={showChat} />
          )}
        </header>
        {showStream()}
      </Page>
      {stream && gifts.isOpen && (
        <Lazy
          load={loadGiftDock}
          props={{ sessionId: stream.id, gifts: gifts.received, isOverPage, onClose: gifts.toggle }}
        />
      )}
      {/* Holds the chat's place, so that the picture needn't make room for it. */}
      {!stream && chat.isOpen && (phase === 'loading' || isShown) && (
        <Aside className="live-chat" label={tLive('chat.aria')} aria-busy />
      )}
      {stream && (
        <LiveWatchChat
          open={chat.isOpen && !gifts.isOpen}
          sessionId={stream.id}
          communityId={stream.communityId}
          channelName={stream.channelName}
          onToggle={chat.toggle}
        />
      )}
    </>
  );
}
