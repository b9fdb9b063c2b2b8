import { useMemo, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tabs } from '#ui/choices/Tabs.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { useShell } from '../kernel/ShellProvider.tsx';
import { toPlainWords } from './fitWords.ts';
import { paletteCopyFor } from './palette/paletteCopy.ts';
import { arrangeResults } from './palette/usePaletteResults.ts';
import { knownThings } from './paletteSources.ts';
import './screens.css';

const groups = { all: null, people: ['People'], communities: ['Communities'], messages: ['Messages', 'Mentions'] };
type Tab = keyof typeof groups;
const mostResults = 30;

/** Searches what is loaded, with room for more than the palette shows. */
export function SearchScreen() {
  const { t, locale } = useTranslation('feed');
  const copy = paletteCopyFor(locale);
  const things = useShell().use(knownThings);
  const change = useStoreValue(things);
  const [query, setQuery] = useState('');
  const [tab, setTab] = useState<Tab>('all');
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change may bring more to find
  const results = useMemo(() => {
    const words = toPlainWords(query).split(' ').filter(Boolean);
    const wanted = groups[tab];
    const found = words.length ? things.search(words) : [];
    const listed = found.filter(({ group }) => !wanted || wanted.includes(group));
    return arrangeResults(listed, mostResults).slice(0, mostResults);
  }, [things, change, query, tab]);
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
          {query.trim() && !results.length && (
            <EmptyRoom scene="telescope" title={copy.paletteNoResults} text={copy.paletteTryOther} />
          )}
          {results.map(({ id, label, detail, start, run }) => (
            <ListRow key={id} start={start} title={label} detail={detail} onClick={run} />
          ))}
        </div>
      </ScrollArea>
    </Page>
  );
}
