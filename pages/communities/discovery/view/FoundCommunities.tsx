import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { communityDiscoveryCopy } from '../../copy/communityDiscoveryCopy.ts';
import type { DiscoveryCommunity } from '../../listing/discoveryCommunity.ts';
import { type DiscoveryWish, useListedCommunities } from '../useListedCommunities.ts';
import { findListed } from './findListed.ts';

interface FoundCommunitiesProps {
  userId: string;
  wish: DiscoveryWish;
  /** Those that are here already show at once, the others as soon as the backend has found them. */
  known: readonly DiscoveryCommunity[];
  card(community: DiscoveryCommunity): ReactNode;
  onShowAll(): void;
}

export function FoundCommunities({ userId, wish, known, card, onShowAll }: FoundCommunitiesProps) {
  const { t, locale } = useTranslation('community');
  const copy = communityDiscoveryCopy(locale);
  const search = useListedCommunities(userId, wish);
  const answered = search.state === 'there' ? search.data : [];
  const atOnce = findListed(known, wish).filter(({ id }) => !answered.some(found => found.id === id));
  const found = [...answered, ...atOnce];
  if (search.state === 'waiting' && !found.length) return <Skeleton shape="cards" rows={6} />;
  if (search.state === 'there' && !found.length) {
    return (
      <EmptyRoom
        scene="telescope"
        title={wish.query ? copy.noMatches({ query: wish.query }) : t('discovery.emptyTitle')}
        text={copy.emptySearch}
        verb={copy.allCategories}
        onAct={onShowAll}
      />
    );
  }
  return (
    <>
      <div className="communities-discovery-cards">{found.map(card)}</div>
      {search.state === 'failed' && <ListingFailure onRetry={search.reload} />}
    </>
  );
}

export function ListingFailure({ onRetry }: { onRetry(): void }) {
  const { t } = useTranslation('community');
  return <ErrorStateCard title={t('discovery.loadFailed')} retryLabel={t('discovery.tryAgain')} onRetry={onRetry} />;
}
