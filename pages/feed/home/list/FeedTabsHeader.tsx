import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Menu } from '#ui/layers/Menu.tsx';
import type { HomeFeed } from '../homeParts.ts';
import './FeedTabsHeader.css';

const filters = [
  [null, 'filter.all'],
  ['unread', 'filter.unreadOnly'],
  ['saved', 'filter.savedOnly'],
  ['today', 'filter.today'],
  ['week', 'filter.week'],
] as const;

/** What of the feed is shown. */
export function FeedTabsHeader({ feed }: { feed: HomeFeed }) {
  const { t } = useTranslation('feed');
  const [anchor, setAnchor] = useState<Element | null>(null);
  const { counts, tab, filter, choose } = feed;
  // Some filters are only remembered, and stand in no menu.
  const chosen = filters.find(([known]) => known && known === filter)?.[1];
  const nameTab = (label: string, count: number) => (count ? `${label} ${t('posts.count', { count })}` : label);
  return (
    <div className="feed-toolbar">
      <Segmented
        label={t('tabs.aria')}
        value={tab}
        onChange={next => choose(next, null)}
        options={[
          {
            value: 'feed',
            label: t('tabs.feed'),
            name: nameTab(t('tabs.feed'), counts.feed),
            icon: 'home',
            count: counts.feed || undefined,
          },
          {
            value: 'following',
            label: t('tabs.following'),
            name: nameTab(t('tabs.following'), counts.following),
            hint: t('tabs.followingTitle'),
            icon: 'users',
            count: counts.following || undefined,
          },
        ]}
      />
      {counts[tab] > 0 && (
        <small>
          {tab === 'following' && `${t('tabs.followingHint')} · `}
          {t('posts.summary', { count: counts[tab], unread: counts.unreadHere })}
        </small>
      )}
      <Button
        size="s"
        icon="filter"
        aria-haspopup="menu"
        aria-expanded={anchor !== null}
        aria-pressed={filter !== null}
        onClick={({ currentTarget }) => setAnchor(anchor ? null : currentTarget)}
      >
        {t(chosen ?? 'filter.button')}
      </Button>
      <Menu
        anchor={anchor}
        label={t('filter.button')}
        onClose={() => setAnchor(null)}
        items={filters.map(([value, label]) => ({
          label: t(label),
          checked: value === filter,
          exclusive: true,
          onSelect: () => choose(tab, value),
        }))}
      />
    </div>
  );
}
