import { useLoaded } from '#core/loading/useLoaded.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ClipRow } from '#live/clipLibrary/ClipRow.tsx';
import { RecordingRow } from '#live/clipLibrary/RecordingRow.tsx';
import { useRecordings } from '#live/clipLibrary/useRecordings.ts';
import { clipsAvailable } from '#live/clips/clipsAvailable.ts';
import { useClipLibrary } from '#live/clips/useClipLibrary.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { beginPlan } from '../../goLive/beginPlan.ts';
import { GiftEarningsCard } from '../../league/GiftEarningsCard.tsx';
import { LeagueRankCard } from '../../league/LeagueRankCard.tsx';
import { NextStream } from '../../schedule/NextStream.tsx';
import { readStudioOverview, type StudioOverview } from '../studioOverview.ts';
import { LatestStream } from './LatestStream.tsx';

/** What comes next, how the latest stream went, and how people like it. */
export function Overview() {
  const shell = useShell();
  const { userId } = shell;
  const overview = useLoaded(userId, () => readStudioOverview());
  return (
    <>
      <NextStream userId={userId} isOwn invites onBegin={item => void beginPlan(shell, item)} />
      <WhenLoaded loaded={overview} skeleton={<Skeleton shape="card" />}>
        {({ lastStream, audience }) => (
          <>
            {lastStream && <LatestStream stream={lastStream} />}
            <div className="creator-home-cards">
              <FollowerCard {...audience} />
              <LeagueRankCard />
              <GiftEarningsCard />
            </div>
          </>
        )}
      </WhenLoaded>
      {clipsAvailable() && <OwnMedia userId={userId} />}
    </>
  );
}

function FollowerCard({ followers, notifiedFollowers }: StudioOverview['audience']) {
  const { t, locale } = useTranslation('publisher');
  const { format } = new Intl.NumberFormat(getUiLanguageTag(locale));
  return (
    <section className="creator-league-card" aria-label={t('studio.followers')}>
      <h3>{t('studio.followers')}</h3>
      <p>
        <b>{format(followers)}</b>
      </p>
      {followers > 0 && <small>{t('studio.notified', { count: format(notifiedFollowers) })}</small>}
    </section>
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
