import { useState } from 'react';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Chip } from '#ui/choices/Chip.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { useFresh } from '../../contract/useFresh.ts';
import { standingOf } from '../ownProduct.ts';
import { OwnProductCard } from './OwnProductCard.tsx';
import { readShelf } from './readShelf.ts';
import './ProductShelf.css';
import { productText } from '../productText.ts';

interface ProductShelfProps {
  organizationId: string;
  mayAdd: boolean;
  /** Null for a new one. */
  onOpen(productId: string | null): void;
}

const filters = ['all', 'published', 'review', 'draft'] as const;

/** All products of a business, a page at a time, with how far each is. */
export function ProductShelf({ organizationId, mayAdd, onOpen }: ProductShelfProps) {
  const { t, locale } = productText.useTexts();
  const [search, setSearch] = useState('');
  const [query, setQuery] = useState('');
  const [page, setPage] = useState(0);
  const [filter, setFilter] = useState<(typeof filters)[number]>('all');
  const shelf = useFresh(`${organizationId} ${page} ${query}`, () => readShelf({ organizationId, query, page }));
  const number = new Intl.NumberFormat(getUiLanguageTag(locale));

  function find(next: string) {
    setQuery(next.trim());
    setPage(0);
    setFilter('all');
  }
  const found = shelf.state === 'there' ? shelf.data.data : undefined;
  /** How far each is, is known only of those on this page. */
  function countOf(one: (typeof filters)[number]): number | undefined {
    if (!found || one === 'all') return found?.total;
    const isWhole = found.items.length === found.total;
    return isWhole ? found.items.filter(({ product }) => product && standingOf(product) === one).length : undefined;
  }
  const isEmpty = found?.items.length === 0 && !query;
  return (
    <section className="business-shelf" aria-label={t('products')}>
      {!isEmpty && (
        <form
          className="business-shelf-tools"
          onSubmit={event => {
            event.preventDefault();
            find(search);
          }}
        >
          <SearchInput
            placeholder={t('shelf.search')}
            value={search}
            maxLength={80}
            onChange={next => {
              setSearch(next);
              if (!next) find('');
            }}
          />
          {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would look like a form */}
          <div role="group" aria-label={t('shelf.filters')}>
            {filters.map(one => {
              const count = countOf(one);
              return (
                <Chip key={one} pressed={filter === one} onClick={() => setFilter(one)}>
                  {t(`standing.${one}`)} {count !== undefined && <small>{number.format(count)}</small>}
                </Chip>
              );
            })}
          </div>
          {mayAdd && (
            <Button kind="primary" icon="plus" onClick={() => onOpen(null)}>
              {t('shelf.add')}
            </Button>
          )}
        </form>
      )}
      <WhenLoaded loaded={shelf} skeleton={<Skeleton shape="cards" />}>
        {({ data: { items, hasMore } }) => {
          const shown = items.filter(({ product }) => filter === 'all' || (product && standingOf(product) === filter));
          if (isEmpty) {
            return (
              <EmptyRoom
                scene="shelf"
                title={t('shelf.empty')}
                kind="primary"
                verb={t('shelf.first')}
                onAct={mayAdd ? () => onOpen(null) : undefined}
              />
            );
          }
          return (
            <>
              {shown.length ? (
                <ul>
                  {shown.map(item => (
                    <OwnProductCard key={item.productId} item={item} onOpen={() => onOpen(item.productId)} />
                  ))}
                </ul>
              ) : (
                <EmptyRoom small scene="telescope" title={t('shelf.noMatch')} />
              )}
              {(page > 0 || hasMore) && (
                <footer>
                  <Button icon="chevronLeft" disabled={!page} onClick={() => setPage(page - 1)}>
                    {t('shelf.previous')}
                  </Button>
                  <Button disabled={!hasMore} onClick={() => setPage(page + 1)}>
                    {t('shelf.next')}
                  </Button>
                </footer>
              )}
            </>
          );
        }}
      </WhenLoaded>
    </section>
  );
}
