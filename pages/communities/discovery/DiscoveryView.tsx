import { type KeyboardEvent, type ReactNode, useRef, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { isAnyLayerOpen } from '#ui/surroundings/layerStack.ts';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { CommunityMark } from '../branding/CommunityArt.tsx';
import { communityDiscoveryCopy } from '../copy/communityDiscoveryCopy.ts';
import type { DiscoveryCategory, DiscoveryCommunity } from '../listing/discoveryCommunity.ts';
import { useListedCommunities } from './useListedCommunities.ts';
import { CategoryTiles } from './view/CategoryTiles.tsx';
import { DiscoveryFeatureCard } from './view/DiscoveryFeatureCard.tsx';
import { ListingFailure } from './view/ListingFailure.tsx';
import { SearchResults, type ThingsToFind } from './view/SearchResults.tsx';
import { useJoining } from './view/useJoining.ts';
import './DiscoveryView.css';

interface DiscoveryViewProps extends ThingsToFind {
  userId: string;
  initialQuery: string;
  isMember(communityId: string): boolean;
  /** Whether the person waits there to be let in. */
  hasAsked(communityId: string): boolean;
  /** Whether the person may not come back there. */
  isBanned(communityId: string): boolean;
  onJoin(community: DiscoveryCommunity): Promise<void>;
  onOpen(communityId: string): void;
  /** Lets people who aren't members see what goes on inside. */
  onVisit(communityId: string): void;
  onCreate: (() => void) | undefined;
  onReport: ((community: DiscoveryCommunity) => void) | undefined;
  /** What goes on right now. */
  news?: ReactNode;
  /** What else there is to look at. */
  shelves?: ReactNode;
}

/** The backend lists no more. */
const longestListing = 60;
const featuredCount = 3;

/** Where people look for communities and get in. */
export function DiscoveryView(props: DiscoveryViewProps) {
  const { userId, initialQuery, onOpen, onVisit, onCreate, onReport } = props;
  const { t, locale } = useTranslation('community');
  const { t: tNavigation } = useTranslation('navigation');
  const copy = communityDiscoveryCopy(locale);
  const [text, setText] = useState(initialQuery);
  const [category, setCategory] = useState<DiscoveryCategory>();
  const field = useRef<HTMLInputElement>(null);
  const results = useRef<HTMLElement>(null);
  const { standingOf, join } = useJoining(props);
  const listing = useListedCommunities(userId);
  const listed = listing.data;
  // What people already know is no discovery.
  const offered = listed?.toSorted((one, other) => Number(one.isMember) - Number(other.isMember));
  const query = text.trim();
  const isSearching = query !== '' || category !== undefined;

  function showAll() {
    setText('');
    setCategory(undefined);
    field.current?.focus();
  }
  function handleKeys(event: KeyboardEvent) {
    // The keys pressed in a card's menu arrive here as well.
    if (!isSearching || isAnyLayerOpen() || event.nativeEvent.isComposing) return;
    if (event.key === 'Escape') {
      event.stopPropagation();
      showAll();
    }
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    const actions = [...results.current!.querySelectorAll<HTMLElement>('[data-discovery-action]:enabled')];
    if (!step || !actions.length) return;
    event.preventDefault();
    const position = actions.indexOf(document.activeElement as HTMLElement);
    actions.at(position < 0 && step < 0 ? -1 : (position + step) % actions.length)!.focus();
  }
  const card = (community: DiscoveryCommunity, isFeatured = false) => {
    const { id } = community;
    const standing = standingOf(community);
    const isIn = standing === 'member';
    return (
      <DiscoveryFeatureCard
        key={id}
        community={community}
        standing={standing}
        isFeatured={isFeatured}
        query={query}
        onEnter={() => (isIn ? onOpen(id) : void join(community))}
        onLook={() => (isIn ? onOpen(id) : onVisit(id))}
        onReport={onReport && (() => onReport(community))}
      />
    );
  };
  function showOffered() {
    if (listing.state === 'failed') return <ListingFailure listing={listing} />;
    if (!offered) return <Skeleton shape="card" rows={4} />;
    if (!offered.length) {
      return (
        <EmptyRoom scene="bench" title={t('discovery.emptyTitle')} verb={onCreate && copy.create} onAct={onCreate} />
      );
    }
    return (
      <>
        <h2>{copy.featured}</h2>
        <div className="communities-discovery-cards" data-featured>
          {offered.slice(0, featuredCount).map(community => card(community, true))}
        </div>
        {offered.length > featuredCount && <h2>{copy.more}</h2>}
        <div className="communities-discovery-cards">
          {offered.slice(featuredCount).map(community => card(community))}
        </div>
      </>
    );
  }
  const title = tNavigation('nav.discover.label');
  return (
    <Page ref={takeLostFocus} tabIndex={-1} label={title}>
      <ScrollArea className="communities-discovery" onKeyDown={handleKeys}>
        <header className="communities-discovery-hero">
          <h1>{title}</h1>
          <p>{copy.discoverTag}</p>
          <SearchInput
            ref={field}
            size="l"
            maxLength={80}
            placeholder={t('discovery.search')}
            value={text}
            onChange={setText}
          />
          <div aria-hidden="true">
            {offered?.slice(0, 6).map(community => (
              <CommunityMark key={community.id} community={community} size={64} />
            ))}
          </div>
        </header>
        <CategoryTiles
          communities={listed && listed.length < longestListing ? listed : undefined}
          chosen={category}
          onChoose={setCategory}
        />
        {!isSearching && props.news}
        <section ref={results} aria-label={t('discovery.search')} aria-busy={listing.state === 'waiting'}>
          {isSearching ? (
            <SearchResults
              userId={userId}
              wish={{ query, category }}
              known={listed ?? []}
              card={community => card(community)}
              onShowAll={showAll}
              readThings={props.readThings}
              findPeople={props.findPeople}
            />
          ) : (
            showOffered()
          )}
        </section>
        {!isSearching && props.shelves}
      </ScrollArea>
    </Page>
  );
}
