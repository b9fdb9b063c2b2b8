import { useEffect, useEffectEvent, useState } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { liveNowText } from '../../texts/liveNowText.ts';
import { GoLiveButton } from '../GoLiveButton.tsx';
import type { LiveNowQuery } from './createLiveNowResults.ts';
import { LiveNowFilterSheet } from './LiveNowFilterSheet.tsx';

interface LiveNowHeaderProps {
  query: LiveNowQuery;
  /** Undefined as long as nobody knows. */
  count: number | undefined;
  onAsk(changes: Partial<LiveNowQuery>): void;
}

const typingPause = 250;

export function LiveNowHeader({ query, count, onAsk }: LiveNowHeaderProps) {
  const { t } = liveNowText.useTexts();
  const [text, setText] = useState(query.search);
  const [asked, setAsked] = useState(query.search);
  const [isFiltering, setFiltering] = useState(false);
  // Somebody else may have cleared the search.
  if (query.search !== asked) {
    setAsked(query.search);
    setText(query.search);
  }
  const ask = useEffectEvent(() => {
    if (text !== query.search) onAsk({ search: text });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each letter begins the pause anew
  useEffect(() => {
    const timer = setTimeout(ask, typingPause);
    return () => clearTimeout(timer);
  }, [text]);
  const isFiltered = query.language !== '' || query.followingOnly || query.sort !== 'viewers';
  return (
    <header className="live-now-top">
      <h1>{t('title')}</h1>
      <small role="status">{count ? t('results', { count }) : ''}</small>
      <SearchInput placeholder={t('search')} value={text} onChange={setText} />
      <Button
        icon="filter"
        kind={isFiltered ? 'soft' : 'default'}
        aria-pressed={isFiltered}
        onClick={() => setFiltering(true)}
      >
        {t('filter.filters')}
      </Button>
      <GoLiveButton />
      {isFiltering && (
        <LiveNowFilterSheet
          query={query}
          onClose={() => setFiltering(false)}
          onApply={chosen => {
            setFiltering(false);
            onAsk(chosen);
          }}
        />
      )}
    </header>
  );
}
