import { communityStore } from '#communities/joined/communityStore.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { visitCommunity } from '#communities/opening/visitCommunity.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { clipsAvailable } from '../../clips/clipsAvailable.ts';
import { LiveHelpfulVote } from '../../helpful/LiveHelpfulVote.tsx';
import { RecordingWays } from '../../replays/RecordingWays.tsx';
import { BroadcasterLiveCard } from '../../shares/LiveHere.tsx';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { liveBroadcasterName } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';

/** What remains when the broadcaster has stopped, and the way to what they show next: that is another stream. */
export function LiveWatchEndedCard({ session, onBack }: { session: LiveShareSession; onBack(): void }) {
  const shell = useShell();
  const { t } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  const { communityId, channelId } = session;
  const isMember = shell.use(communityStore).find(communityId) !== undefined;
  const isOwn = session.broadcasterUserId === shell.userId;
  const title = session.title.trim();
  // Without a name it would still be called live.
  const thanks = title ? tLive('ended.bodyWithTitle', { title }) : liveBroadcasterName(session);
  return (
    <EmptyRoom scene="campfire" title={t(isOwn ? 'watch.ownEnded' : 'watch.ended')} text={isOwn ? title : thanks}>
      <BroadcasterLiveCard userId={session.broadcasterUserId} />
      {isOwn && clipsAvailable() && <RecordingWays liveId={session.id} />}
      <div className="live-watch-ways">
        <Button kind="primary" onClick={onBack}>
          {t('watch.back')}
        </Button>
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
