import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { LinkOnlyPreview } from '#chat/body/LinkOnlyPreview.tsx';
import { useShownTogether } from '#core/loading/useShownTogether.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { RestingInSafeMode } from '#shell/notices/RestingInSafeMode.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Heard } from '#ui/controls/Heard.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { scrollBehavior } from '#ui/layout/scrollBehavior.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { feed } from '../items/feed.ts';
import { useAreStreamsKnown } from '../liveNow/useAreStreamsKnown.ts';
import { homeAside, homeBand, homeFirstSteps, homeSummary } from './homeParts.ts';
import { EmptyFeed } from './list/EmptyFeed.tsx';
import { FeedTabsHeader } from './list/FeedTabsHeader.tsx';
import { UnifiedFeedList } from './list/UnifiedFeedList.tsx';
import { useFeedHold } from './useFeedHold.ts';
import { useHomeFeed } from './useHomeFeed.ts';
import './MentionFeedMain.css';

/** The first screen of the day: whether anybody needed the person, and what goes on among their people. */
export function MentionFeedMain({ publicPostUrl }: PlaceOf<'mentionFeed'>) {
  const { t } = useTranslation('feed');
  const { use, features } = useShell();
  const { home, status: feedStatus, waitingCount, retry, isStale, lacksExtras, ...paging } = useHomeFeed();
  const isShown = useShownTogether(feedStatus !== 'waiting', useAreStreamsKnown());
  const status = isShown ? feedStatus : 'waiting';
  const { shown } = home;
  const top = useRef<HTMLDivElement>(null);
  const [isRetrying, setRetrying] = useState(false);
  // Reading begins once the list is drawn.
  useFeedHold(top, status === 'there' ? shown.length : 0);

  async function tryAgain() {
    setRetrying(true);
    await retry();
    setRetrying(false);
  }
  function reveal() {
    flushSync(use(feed).reveal);
    top.current!.scrollIntoView({ behavior: scrollBehavior(top.current!) });
  }
  const isResting = safeModeService.getStartupState().active;
  const isNewcomersPlace =
    !isResting && home.tab === 'feed' && !home.filter && features.entriesOf(homeFirstSteps).length > 0;
  const empty = isResting ? <RestingInSafeMode what="feed" /> : <EmptyFeed feed={home} />;
  return (
    <>
      <Page label={t('main.aria')}>
        <ScrollArea>
          <div className="feed-home" data-feed-state={status === 'waiting' ? 'loading' : undefined}>
            <SlotPlace slot={homeSummary} props={{ feed: home }} broken={null} />
            {publicPostUrl && <LinkOnlyPreview body={publicPostUrl} />}
            <SlotPlace slot={homeBand} props={{ feed: home }} broken={null} />
            <div ref={top} className="feed-home-top">
              {isShown && <FeedTabsHeader feed={home} />}
            </div>
            {status === 'there' && (isStale || lacksExtras) && (
              <Notice
                tone="warning"
                icon="warning"
                action={{
                  label: t(isRetrying ? 'loading' : 'retry'),
                  busy: isRetrying,
                  onSelect: () => void tryAgain(),
                }}
              >
                {t(isStale ? 'stale' : 'extrasMissing')}
              </Notice>
            )}
            {waitingCount > 0 && (
              <div className="feed-home-news">
                <Button kind="primary" size="s" icon="arrowUp" onClick={reveal}>
                  {`${t('newActivities')} (${waitingCount})`}
                </Button>
              </div>
            )}
            {home.filter && shown.length > 0 && (
              <p className="feed-filtered" role="status">
                {t('filter.active')}
                <Button kind="quiet" size="s" onClick={() => home.choose(home.tab, null)}>
                  {t('filter.clear')}
                </Button>
              </p>
            )}
            {status === 'waiting' && (
              <div className="mention-feed-loading">
                <span role="status">
                  <Heard>{t('loading')}</Heard>
                </span>
                <Skeleton rows={6} />
              </div>
            )}
            {status === 'failed' && (
              <ErrorStateCard
                title={t('error.title')}
                description={t('error.body')}
                offlineTitle={t('offline')}
                retryLabel={t('retry')}
                onRetry={() => void retry()}
              />
            )}
            {status === 'there' && shown.length > 0 && <UnifiedFeedList items={shown} {...paging} />}
            {status === 'there' &&
              !shown.length &&
              (isNewcomersPlace ? (
                <SlotPlace slot={homeFirstSteps} props={{ feed: home, otherwise: empty }} broken={null} />
              ) : (
                empty
              ))}
          </div>
        </ScrollArea>
      </Page>
      {features.entriesOf(homeAside).length > 0 && (
        <section className="ui-panel feed-home-aside" aria-label={t('home.railLabel')}>
          <ScrollArea>
            <div className="feed-home-rails">
              <SlotPlace slot={homeAside} props={{ feed: home }} broken={null} />
            </div>
          </ScrollArea>
        </section>
      )}
    </>
  );
}
