import { type ReactNode, useEffect, useRef, useState } from 'react';
import { onMembershipsChanged } from '#communities/joined/onMembershipsChanged.ts';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useLivePreviews } from '#feed/liveNow/useLivePreviews.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { followedUsers } from '#people/relations/followedUsers.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { explainFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { LiveHelpfulShelf } from '../../helpful/LiveHelpfulShelf.tsx';
import { followStreams } from '../../shares/followStreams.ts';
import { homeShares } from '../../shares/homeShares.ts';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { saveLiveDiscoveryRestore } from '../../watch/watchMemory.ts';
import { everything, isNarrowed, liveNowResults } from './createLiveNowResults.ts';
import { fitsLiveQuery } from './fitsLiveQuery.ts';
import { LiveNowCard } from './LiveNowCard.tsx';
import { LiveNowCategoryRail } from './LiveNowCategoryRail.tsx';
import { LiveNowHeader } from './LiveNowHeader.tsx';
import { LiveNowHeroCarousel } from './LiveNowHeroCarousel.tsx';
import { refreshStreams } from './refreshStreams.ts';
import type { ShownShare } from './StreamCover.tsx';
import { useGoLive } from './useGoLive.ts';
import { useReturn } from './useReturn.ts';
import { useStreamMenu } from './useStreamMenu.tsx';

const shortestPause = 15_000;

/** Everybody's streams. What belongs to them follows at the end where there is no room beside them. */
export function LiveNow({ children }: { children: ReactNode }) {
  const { t, locale } = liveNowText.useTexts();
  const shell = useShell();
  const { navigation, use } = shell;
  const store = use(liveNowResults);
  const results = useStoreValue(store);
  const { query, items, hero, communityShares, categories, isLoading, error, more } = results;
  const [heroId, setHeroId] = useState<string | null>(null);
  const { openMenu, menu } = useStreamMenu(keepPlace);
  const { t: tLive } = useTranslation('live');
  const goLive = useGoLive();
  const view = useRef<HTMLElement>(null);

  useReturn(store, results, view, ({ featuredOverrideId }) => setHeroId(featuredOverrideId));
  useEffect(() => followStreams(store.refresh, shortestPause), [store]);
  useEffect(() => onMembershipsChanged(shell, () => refreshStreams(shell)), [shell]);
  useRetryWhenBack(() => (error || results.hasRefreshFailed) && void store.refresh());

  const shown = [...new Map([...hero, ...communityShares, ...items].map(share => [share.id, share])).values()];
  const uncovered = shown.filter((share: ShownShare) => !share.coverImageUrl);
  const frames = useLivePreviews(homeShares, view, uncovered);

  function keepPlace() {
    saveLiveDiscoveryRestore({
      query: query.search,
      filter: query.followingOnly ? 'following' : 'all',
      categoryFilter: query.category,
      featuredOverrideId: heroId,
      scrollTop: view.current!.scrollTop,
    });
  }
  function watch({ id }: ShownShare) {
    keepPlace();
    void navigation.open({ view: 'live', liveSessionId: id });
  }
  const cards = (shares: readonly ShownShare[]) => (
    <ul className="live-now-cards">
      {shares.map(share => (
        <LiveNowCard key={share.id} share={share} frame={frames.get(share.id)?.url} onWatch={watch} onMenu={openMenu} />
      ))}
    </ul>
  );
  const isSearch = isNarrowed(query);
  const isAll = !isSearch && query.category === null;
  // The directory holds publishers only: what members share among themselves comes to it.
  const followed = useStoreValue(use(followedUsers));
  const isFitting = (share: LiveShareSession) => fitsLiveQuery(share, query, followed);
  const unlisted = communityShares.filter(share => !items.some(({ id }) => id === share.id));
  const fitting = unlisted.filter(isFitting);
  // Most members don't say what they speak: they may be what somebody looks for.
  const unclear = unlisted.filter(
    share => query.language && !share.languageCode && fitsLiveQuery(share, { ...query, language: '' }, followed),
  );
  // On further pages there may be some of them.
  const others = results.cursor ? results.uncounted.filter(isFitting) : fitting;
  const found: readonly ShownShare[] = isAll ? items : [...fitting, ...items];
  const count = results.count === undefined ? undefined : results.count + others.length;
  const isEmpty = isAll && !isLoading && !error && !items.length && !communityShares.length;
  function showDirectory() {
    if (error) {
      const title = explainFailure(error, locale);
      return <ErrorStateCard title={title} retryLabel={t('error.retry')} onRetry={() => void store.ask({})} />;
    }
    if (isLoading) return <Skeleton shape="card" rows={4} />;
    if (!found.length) {
      return (
        !isAll && (
          <EmptyRoom
            scene="telescope"
            title={t('empty.filtered')}
            verb={t('empty.clearFilters')}
            onAct={() => void store.ask(everything)}
          />
        )
      );
    }
    return (
      <section aria-label={t('results', { count: found.length })}>
        {!isSearch && (
          <header className="live-now-heading">
            <h2>{isAll ? t('rank.title') : t(`category.${query.category as 'game'}`)}</h2>
          </header>
        )}
        {cards(found)}
        {results.cursor && (
          <Button className="live-now-more" busy={more === 'loading'} onClick={() => void store.showMore()}>
            {t(more === 'failed' ? 'error.retry' : 'showMore')}
          </Button>
        )}
      </section>
    );
  }
  return (
    <ScrollArea ref={view} className="live-now" aria-busy={isLoading}>
      <LiveNowHeader query={query} count={count} onAsk={changes => void store.ask(changes)} />
      {results.hasRefreshFailed && (
        <Notice tone="warning" icon="warning" action={{ label: t('error.retry'), onSelect: store.refresh }}>
          {t('state.sectionFailed')}
        </Notice>
      )}
      {isEmpty ? (
        <EmptyRoom
          scene="telescope"
          title={t('empty.title')}
          text={t('empty.body')}
          verb={tLive('studioNav.broadcast')}
          onAct={goLive}
        />
      ) : (
        <>
          {!isSearch && (
            <LiveNowHeroCarousel shares={hero} frames={frames} chosenId={heroId} onChoose={setHeroId} onWatch={watch} />
          )}
          {/* A search looks only in the chosen category, so that stays in sight. */}
          {(query.category !== null || (!isSearch && (isLoading || items.length > 0))) && (
            <LiveNowCategoryRail
              categories={categories.map(({ id, count, ...category }) => ({
                ...category,
                id,
                // Some count what members share there among the communities' streams, and others don't.
                count:
                  id === 'communities'
                    ? Math.max(count, communityShares.length)
                    : count + results.uncounted.filter(share => id === 'popular' || id === share.category).length,
              }))}
              chosen={query.category ?? 'popular'}
              onChoose={id => void store.ask({ category: id === 'popular' ? null : id })}
            />
          )}
          {isAll && communityShares.length > 0 && (
            <section aria-label={t('communityLive')}>
              <header className="live-now-heading">
                <h2>{t('communityLive')}</h2>
                <Button kind="quiet" size="s" onClick={() => void store.ask({ category: 'communities' })}>
                  {t('showAll')}
                </Button>
              </header>
              {cards(communityShares.slice(0, 4))}
            </section>
          )}
          {showDirectory()}
          {!isLoading && !error && unclear.length > 0 && (
            <section aria-label={t('results.languageUnknown')}>
              <header className="live-now-heading">
                <h2>{t('results.languageUnknown')}</h2>
              </header>
              {cards(unclear)}
            </section>
          )}
        </>
      )}
      {isAll && <LiveHelpfulShelf />}
      {children}
      {menu}
    </ScrollArea>
  );
}
