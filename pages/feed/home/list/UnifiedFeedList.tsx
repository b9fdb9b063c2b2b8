import { useEffect, useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { VirtualList, type VirtualListHandle } from '#ui/lists/VirtualList.tsx';
import { MentionCard } from '../../card/MentionCard.tsx';
import { feed } from '../../items/feed.ts';
import { readingPlace } from '../../items/readingPlace.ts';
import { useMissed } from '../../missed/useMissed.tsx';
import type { HomeFeed } from '../homeParts.ts';

interface UnifiedFeedListProps {
  items: HomeFeed['shown'];
  hasMore: boolean;
  isLoadingMore: boolean;
}

const drawItem = (item: HomeFeed['shown'][number]) =>
  'Card' in item ? <item.Card id={item.id} /> : <MentionCard item={item} />;

export function UnifiedFeedList({ items, hasMore, isLoadingMore }: UnifiedFeedListProps) {
  const { t } = useTranslation('feed');
  const { use } = useShell();
  const { loadMore } = use(feed);
  const place = use(readingPlace);
  const missed = useMissed();
  const list = useRef<VirtualListHandle>(null);
  useEffect(() => {
    const id = place.take();
    if (id) list.current!.show(id);
  }, [place]);
  return (
    <>
      <VirtualList ref={list} items={items} estimate={320} least={6} label={t('list.mixedAria')} moreAfter>
        {drawItem}
      </VirtualList>
      <footer className="feed-end">
        {hasMore ? (
          <Button busy={isLoadingMore} onClick={() => void loadMore()}>
            {t(isLoadingMore ? 'loadingMore' : 'loadMore')}
          </Button>
        ) : (
          <p>{missed ? missed.draw() : t('end')}</p>
        )}
      </footer>
    </>
  );
}
