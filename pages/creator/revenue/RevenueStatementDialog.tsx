/*
 * Shows what somebody earned in a dialog: a filter on top, then totals for each currency, a table
 * of lines and buttons to turn the pages. The wish from the filter and the cursor of the open page
 * together make up the question that is loaded, and a change to either leads to another one.
 * Backward paging works from the cursors already visited, as a reply names only the next one.
 * Without totals and lines an empty room stands in their place.
 */
import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { isMessageKey } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { writeMoney } from '#i18n/translation/writeMoney.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { DataTable } from '#ui/data/DataTable.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { RevenueFilter } from './parts/RevenueFilter.tsx';
import { lastDays } from './parts/revenuePeriods.ts';
import { type RevenueLine, type RevenuePage, type RevenueWish, readRevenueStatement } from './revenueStatement.ts';
import './RevenueStatementDialog.css';

/**
 * Totals come one for each currency and bucket, so a currency can turn up several times. Two in
 * TRY and one in EUR give ['TRY', 'EUR'], in the order of first appearance.
 */
const listCurrencies = (totals: RevenuePage['totals']) => [...new Set(totals.map(({ currency }) => currency))];

/** What somebody earned, line by line. */
export function RevenueStatementDialog({ onClose }: DialogProps) {
  const { t, locale } = useTranslation('publisher');
  // Passed as a function so that the clock is read for the first render only. A null currency
  // stands for all of them.
  const [wish, setWish] = useState<RevenueWish>(() => ({ ...lastDays(30), currency: null }));
  /** Where the pages begin that lie before the open one, and that one itself. */
  const [cursors, setCursors] = useState<readonly (string | null)[]>([null]);
  // Null opens the first page. From [null], going on to 'a' gives [null, 'a'], and going back cuts
  // the last one off again. The buttons are disabled at both ends, so the list never runs empty
  // and no missing cursor is added.
  const cursor = cursors.at(-1) ?? null;
  function nameSource(source: string): string {
    const key = `revenue.source.${source}`;
    // A source without a text of its own is shown under the general one, so a new kind from the
    // backend doesn't put a bare key on the screen.
    return isMessageKey('publisher', key) ? t(key) : t('revenue.other');
  }
  // The text tells one question from another. Dates turn into ISO strings in it, so equal wishes
  // give equal texts even if the objects differ.
  const statement = useLoaded(`${JSON.stringify(wish)} ${cursor}`, () => readRevenueStatement(wish, cursor));
  return (
    <Dialog open title={t('revenue.title')} size="l" className="creator-revenue" onClose={onClose}>
      <RevenueFilter
        wish={wish}
        onChange={next => {
          setWish(next);
          // A cursor belongs to the wish it was given for. Kept under a new one, it would open
          // somewhere in the middle of other lines.
          setCursors([null]);
        }}
      />
      <WhenLoaded loaded={statement} skeleton={<Skeleton rows={5} />}>
        {({ totals, lines, nextCursor }) =>
          totals.length || lines.length ? (
            <>
              {listCurrencies(totals).map(currency => (
                <Stats
                  key={currency}
                  rows={totals
                    .filter(total => total.currency === currency)
                    .map(total => ({ label: t(`revenue.bucket.${total.bucket}`), value: writeMoney(total, locale) }))}
                />
              ))}
              {listCurrencies(totals).length > 1 && <small>{t('revenue.separate')}</small>}
              <DataTable<RevenueLine>
                label={t('revenue.title')}
                columns={[
                  { key: 'source', label: t('revenue.sourceLabel'), render: ({ source }) => nameSource(source) },
                  {
                    key: 'when',
                    label: t('revenue.when'),
                    render: line => dateTimeService.formatCompactDateTime(line.occurredAt),
                  },
                  ...(lines.some(({ description }) => description)
                    ? [
                        {
                          key: 'description',
                          label: t('revenue.description'),
                          priority: 2 as const,
                          // The column exists only if at least one line on the open page has a
                          // description, so it can come and go as the pages turn.
                          render: ({ description }: RevenueLine) => description,
                        },
                      ]
                    : []),
                  {
                    key: 'bucket',
                    label: t('revenue.state'),
                    priority: 2,
                    render: line => t(`revenue.bucket.${line.bucket}`),
                  },
                  { key: 'amount', label: t('revenue.amount'), align: 'end', render: line => writeMoney(line, locale) },
                ]}
                rows={lines}
              />
              {(cursors.length > 1 || nextCursor) && (
                <footer>
                  <Button disabled={cursors.length === 1} onClick={() => setCursors(cursors.slice(0, -1))}>
                    {t('revenue.previous')}
                  </Button>
                  <Button disabled={!nextCursor} onClick={() => setCursors([...cursors, nextCursor])}>
                    {t('revenue.next')}
                  </Button>
                </footer>
              )}
            </>
          ) : (
            <EmptyRoom scene="shelf" small title={t('revenue.empty')} />
          )
        }
      </WhenLoaded>
    </Dialog>
  );
}
