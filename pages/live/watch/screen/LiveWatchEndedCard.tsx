/*
 * Shows the end of a stream and the ways on from it. The broadcaster gets their own heading, the
 * recordings where clips are available and, while still in the room, a line about who hears or
 * sees them with a button to leave. Viewers get a text with the title or the broadcaster's name
 * and a vote. The line and the button both hang on usePresence, so they come and go together as
 * the voice session changes.
 */
import { communityStore } from '#communities/joined/communityStore.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { visitCommunity } from '#communities/opening/visitCommunity.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { roomControls } from '#voice/rooms/roomControls.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { clipsAvailable } from '../../clips/clipsAvailable.ts';
import { LiveHelpfulVote } from '../../helpful/LiveHelpfulVote.tsx';
import { RecordingWays } from '../../replays/RecordingWays.tsx';
import { BroadcasterLiveCard } from '../../shares/LiveHere.tsx';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { liveBroadcasterName } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { isInStreamRoom } from '../parts/watchFacts.ts';

/** What remains when the broadcaster has stopped, and the way to what they show next: that is another stream. */
export function LiveWatchEndedCard({ session, onBack }: { session: LiveShareSession; onBack(): void }) {
  const shell = useShell();
  const { t } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  const { t: tVoice } = useTranslation('voice');
  const { communityId, channelId } = session;
  // Decides where the community button leads: members go to the stream's channel, others only to a
  // visit of the community.
  const isMember = shell.use(communityStore).find(communityId) !== undefined;
  const isOwn = session.broadcasterUserId === shell.userId;
  const presence = usePresence(session);
  // Trimmed first, so a title of nothing but spaces counts as none.
  const title = session.title.trim();
  // Without a name it would still be called live.
  const thanks = title ? tLive('ended.bodyWithTitle', { title }) : liveBroadcasterName(session);
  return (
    <EmptyRoom scene="campfire" title={t(isOwn ? 'watch.ownEnded' : 'watch.ended')} text={isOwn ? title : thanks}>
      {presence && <p>{tLive(`ended.${presence}`, { room: session.channelName })}</p>}
      <BroadcasterLiveCard userId={session.broadcasterUserId} />
      {isOwn && clipsAvailable() && <RecordingWays liveId={session.id} />}
      <div className="live-watch-ways">
        <Button kind="primary" onClick={onBack}>
          {t('watch.back')}
        </Button>
        {presence && <Button onClick={shell.use(roomControls).leave}>{tVoice('bar.leave')}</Button>}
        <Button
          onClick={() =>
            void (isMember ? openCommunity(shell, communityId, channelId) : visitCommunity(shell, communityId))
          }
        >
          {tLive('ended.openCommunity')}
        </Button>
        {!isOwn && <LiveHelpfulVote broadcastId={session.id} />}
      </div>
    </EmptyRoom>
  );
}

/** How the person is still there for those in the room from which they streamed: that goes on until they leave it. */
function usePresence(session: LiveShareSession) {
  const { use, userId } = useShell();
  return useStoreValue(use(voiceSession), voice => {
    // Being in the right room isn't enough: whoever is there only to watch isn't present to the
    // others in this sense.
    const isStillThere = isInStreamRoom(voice, session) && !voice.roomContext?.isWatching;
    // Only the broadcaster is told; a viewer who sits in the same room gets undefined.
    if (!isStillThere || session.broadcasterUserId !== userId) return undefined;
    // The camera is asked first, then the microphone: camera on and muted gives 'seen', camera on
    // and unmuted gives 'heardAndSeen'.
    if (voice.cameraEnabled) return voice.muted ? 'seen' : 'heardAndSeen';
    return voice.muted ? 'inRoom' : 'heard';
  });
}
