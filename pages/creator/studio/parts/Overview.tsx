import { ClipRow } from '#live/clipLibrary/ClipRow.tsx';
import { RecordingRow } from '#live/clipLibrary/RecordingRow.tsx';
import { useRecordings } from '#live/clipLibrary/useRecordings.ts';
import { clipsAvailable } from '#live/clips/clipsAvailable.ts';
import { useClipLibrary } from '#live/clips/useClipLibrary.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { GiftEarningsCard } from '../../league/GiftEarningsCard.tsx';
import { LeagueRankCard } from '../../league/LeagueRankCard.tsx';
import { NextStream } from '../../schedule/NextStream.tsx';
import { ChannelChecklist } from './ChannelChecklist.tsx';
import { DevicesCard } from './DevicesCard.tsx';
import { FollowerCard } from './FollowerCard.tsx';
import { LatestStream } from './LatestStream.tsx';
import { TranslationCard } from './TranslationCard.tsx';

/** What comes next, how the latest stream went, and how people like it. */
export function Overview() {
  const { userId } = useShell();
  return (
    <>
      <NextStream userId={userId} isOwn invites />
      <LatestStream />
      <div className="creator-home-cards">
        <FollowerCard />
        <LeagueRankCard />
        <GiftEarningsCard />
        <ChannelChecklist />
        <DevicesCard />
        <TranslationCard />
      </div>
      {clipsAvailable() && <OwnMedia userId={userId} />}
    </>
  );
}

/** Nothing while there is nothing to see again. */
function OwnMedia({ userId }: { userId: string }) {
  const clips = useClipLibrary('profile', userId, true);
  const recordings = useRecordings('profile', userId, true);
  return (
    <>
      <ClipRow library={clips} />
      <RecordingRow library={recordings} />
    </>
  );
}
