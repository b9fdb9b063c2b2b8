/*
 * Shows a desk for one of three lists, with `source` choosing the backend list, the texts and the
 * way labels are written. Counts and list are read separately, so counts that fail cost only the
 * figures above the table. Opening a row stores it in `opened`, which brings up RecordPane beside
 * the desk page. Asking for more raises `pages`, and that change makes the list read again with
 * the larger number.
 */
import { useState } from 'react';
import { readPages } from '#business/contract/readPages.ts';
import { useFresh } from '#business/contract/useFresh.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { DataTable } from '#ui/data/DataTable.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { DeskPage } from '../center/DeskPage.tsx';
import { useAccessCheck } from '../center/useAccessCheck.ts';
import type { CoreItem, CoreSource } from './coreRecords.ts';
import { RecordPane } from './parts/RecordPane.tsx';
import { StatusTag } from './parts/StatusTag.tsx';
import { rootOperationsReadService } from './rootOperationsReadService.ts';
import { writeOperation } from './writeOperation.ts';
import { writeWord } from './writeWord.ts';
import './CoreOperationsWorkspace.css';

/**
 * The desks take no props, since the feature hands these components over as they are; the source
 * is therefore fixed here.
 */
export const RolesDesk = () => <CoreOperationsWorkspace source="roles" />;
export const AuditDesk = () => <CoreOperationsWorkspace source="audit" />;
export const ExportsDesk = () => <CoreOperationsWorkspace source="exports" />;

/** A list to read, with all that is known of the row that is open. */
function CoreOperationsWorkspace({ source }: { source: CoreSource }) {
  const { t, locale } = useTranslation('operations');
  // How many pages are wanted in all, not which page is shown: the table gets the rows of every
  // page read, joined together.
  const [pages, setPages] = useState(1);
  // Keeps the whole row rather than its id, so the pane still has its title and stays open when a
  // refresh brings a list without that row.
  const [opened, setOpened] = useState<CoreItem>();
  const counts = useFresh(source, () => rootOperationsReadService.getCounts(source));
  // `after` is the cursor string that listQueue gave out with the page before, or null for the
  // first page.
  const list = useFresh(source, () => readPages(pages, after => rootOperationsReadService.listQueue(source, after)));
  // What is there stays while the next page comes.
  useReloadAfter(pages, list.reload);
  // Only a refusal of the list makes the center check access again; the counts are not watched.
  useAccessCheck(list);

  // While the counts are loading or could not be read, both are undefined and no figures appear.
  // They are strings of digits, so a count of "0" is truthy and is still shown.
  const { total, events24h } = (counts.state === 'there' && counts.data?.data) || {};
  const nameOf = ({ label }: CoreItem) =>
    label ? (source === 'audit' ? writeOperation : writeWord)(label, locale) : t('unlabelled');
  // Counts may have up to 30 digits, more than a Number holds exactly, hence BigInt.
  const write = (count: string) => writeNumber(BigInt(count), locale);
  return (
    <>
      <DeskPage
        className="operator-core"
        onRefresh={() => {
          // Both reads are separate, so each has to be reloaded for the figures and the rows to
          // stay in step.
          counts.reload();
          list.reload();
        }}
      >
        <p>{t(`${source}.intro`)}</p>
        <ScrollArea>
          {total && (
            <Stats
              rows={[
                { label: t(`${source}.total`), value: write(total) },
                ...(events24h ? [{ label: t('audit.lastDay'), value: write(events24h) }] : []),
              ]}
            />
          )}
          <WhenLoaded loaded={list} awaited={t('loading.list')} skeleton={<Skeleton shape="line" rows={8} />}>
            {fresh => {
              // Flattens the pages into one run of rows, so two pages of 25 become 50 rows in a
              // single table.
              const items = fresh?.data.pages.flatMap(page => page.items) ?? [];
              if (!items.length) return <EmptyRoom scene="shelf" title={t('noneRead')} text={t('noneReadHint')} />;
              return (
                <>
                  <DataTable<CoreItem>
                    label={t(`${source}.title`)}
                    selectedId={opened?.id}
                    onOpen={setOpened}
                    nameRow={one => t('openDetails', { name: nameOf(one) })}
                    rows={items}
                    columns={[
                      {
                        key: 'label',
                        label: t(`${source}.primary`),
                        render: nameOf,
                      },
                      {
                        key: 'detail',
                        label: t(`${source}.secondary`),
                        priority: 3,
                        // An export's detail is shown in capitals, so "csv" becomes "CSV"; in the
                        // other lists it is a word to be written in the person's language.
                        render: ({ detail }) =>
                          source === 'exports' ? detail.toUpperCase() : writeWord(detail, locale),
                      },
                      {
                        key: 'status',
                        label: t(source === 'audit' ? 'field.result' : 'field.status'),
                        render: ({ status }) => <StatusTag status={status} />,
                      },
                      {
                        key: 'date',
                        label: t('field.date'),
                        align: 'end',
                        priority: 2,
                        render: ({ createdAt }) => dateTimeService.formatCompactDateTime(createdAt),
                      },
                    ]}
                  />
                  {fresh?.data.hasMore && <Button onClick={() => setPages(pages + 1)}>{t('more')}</Button>}
                </>
              );
            }}
          </WhenLoaded>
        </ScrollArea>
      </DeskPage>
      {opened && <RecordPane key={opened.id} source={source} item={opened} onClose={() => setOpened(undefined)} />}
    </>
  );
}
