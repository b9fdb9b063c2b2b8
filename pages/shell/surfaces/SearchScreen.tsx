import { useMemo, useState } from 'react';
import { toPlainWords } from '#core/identifiers/fitWords.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tabs } from '#ui/choices/Tabs.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useShell } from '../kernel/ShellProvider.tsx';
import { useCoreSocialError } from '../notices/socialError.ts';
import { paletteCopyFor } from './palette/paletteCopy.ts';
import { arrangeResults, leaveOut, useAskedResults } from './palette/usePaletteResults.ts';
import { knownThings } from './paletteSources.ts';
import './screens.css';

const groups = {
  all: null,
  people: ['People'],
  communities: ['Communities', 'Channels'],
  messages: ['Messages', 'Mentions', 'Saved', 'Media'],
};
type Tab = keyof typeof groups;
const mostKnown = 30;

/** What the palette finds, with room for all of it. */
export function SearchScreen({ query: begin = '' }: { query?: string | undefined }) {
  const { t, locale } = useTranslation('feed');
  const copy = paletteCopyFor(locale);
  const describeFailure = useCoreSocialError(locale);
  const things = useShell().use(knownThings);
  const change = useStoreValue(things);
  const [query, setQuery] = useState(begin);
  const [tab, setTab] = useState<Tab>('all');
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change may bring more to find
  const known = useMemo(() => {
    const words = toPlainWords(query).split(' ').filter(Boolean);
    return words.length ? arrangeResults(things.search(words), mostKnown).slice(0, mostKnown) : [];
  }, [things, change, query]);
  const asked = useAskedResults(query);
  const wanted = groups[tab];
  const results = [...known, ...leaveOut(asked.results, known)].filter(
    ({ group }) => !wanted || wanted.includes(group),
  );
  const labels = { all: t('prototype.notification.all'), ...copy };
  return (
    <Page label={copy.paletteLabel}>
      <ScrollArea>
        <div className="shell-route">
          <SearchInput size="l" value={query} onChange={setQuery} placeholder={copy.palettePlaceholder} />
          <Tabs
            className="shell-route-tabs"
            label={copy.paletteLabel}
            value={tab}
            onChange={setTab}
            options={(Object.keys(groups) as Tab[]).map(value => ({ value, label: labels[value] }))}
          />
          {results.map(({ id, label, detail, start, run }) => (
            <ListRow key={id} start={start} title={label} detail={detail} onClick={run} />
          ))}
          {asked.loading && <Skeleton rows={results.length ? 2 : 6} />}
          {asked.failure !== undefined && <Notice tone="warning">{describeFailure(asked.failure)}</Notice>}
          {query.trim() && !results.length && !asked.loading && asked.failure === undefined && (
            <EmptyRoom scene="telescope" title={copy.paletteNoResults} text={copy.paletteTryOther} />
          )}
        </div>
      </ScrollArea>
    </Page>
  );
}
