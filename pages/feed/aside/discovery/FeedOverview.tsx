import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { scrollBehavior } from '#ui/layout/scrollBehavior.ts';
import { Disclosure } from '#ui/lists/Disclosure.tsx';
import type { HomeFeed } from '../../home/homeParts.ts';
import { PopularPeople } from './PopularPeople.tsx';
import './FeedOverview.css';

/** The feed in four numbers, and by what it is put together. */
export function FeedOverview({ feed: { counts, tab, filter, choose } }: { feed: HomeFeed }) {
  const { t } = useTranslation('feed');
  const [isOpen, setOpen] = useState(false);
  const views = [
    { key: 'feed', isChosen: tab === 'feed' && !filter, open: () => choose('feed', null) },
    { key: 'following', isChosen: tab === 'following' && !filter, open: () => choose('following', null) },
    { key: 'unread', isChosen: filter === 'unread', open: () => choose(tab, 'unread') },
    { key: 'saved', isChosen: filter === 'saved', open: () => choose(tab, 'saved') },
  ] as const;
  return (
    // It stands last, often at the window's edge: what opens there would be out of sight.
    <Disclosure
      className="feed-overview"
      onToggle={({ currentTarget: overview }) => {
        setOpen(overview.open);
        if (overview.open) overview.scrollIntoView({ block: 'nearest', behavior: scrollBehavior() });
      }}
      heading={t('overview.title')}
    >
      <div>
        {views.map(({ key, isChosen, open }) => (
          <button key={key} type="button" aria-pressed={isChosen} onClick={open}>
            <strong>{counts[key]}</strong>
            {t(`overview.${key}`)}
          </button>
        ))}
      </div>
      <p>{t('ranking.supportDisclosure')}</p>
      {isOpen && <PopularPeople />}
    </Disclosure>
  );
}
