/*
 * Loads the ledger for the period that DailyRecords has chosen and shows it in three steps: a tag
 * for the reconciliation, the sums, and a table of the operations. The tag stands outside
 * WhenLoaded and therefore checks for itself that the data is there. When there are no operations,
 * a line of text takes the place of the table.
 */
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { DataTable } from '#ui/data/DataTable.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { adminReads, isForbidden, type Period } from '../adminReads.ts';
import { ledgerSums } from '../adminRecords.ts';

/**
 * The keys are the states that the ledger reader lets through. A state added there needs a tone
 * here, or the lookup in the table no longer passes the type check.
 */
const tones = { APPLIED: 'success', REVIEW_REQUIRED: 'warning', REJECTED: 'danger' } as const;

/** Whether all Kivo that was ever given out is accounted for, and what was done about it by hand. */
export function Ledger({ period }: { period: Period }) {
  const { t, locale } = useTranslation('admin');
  // The period is the whole key, as nothing else changes the request.
  const loaded = useLoaded(String(period), () => adminReads.readLedger(period));
  // Renders nothing at all on a refusal, not even the heading; DailyRecords writes the message
  // about denied access for its own load. This return has to stay below the hooks, which React
  // needs to run in the same order on every render.
  if (isForbidden(loaded)) return null;
  return (
    <>
      <header>
        <h2>{t('ledger.title')}</h2>
        {loaded.state === 'there' && (
          <Tag size="m" role="status" tone={loaded.data.reconciliation === 'BALANCED' ? 'success' : 'warning'}>
            {t(`ledger.${loaded.data.reconciliation}`)}
          </Tag>
        )}
      </header>
      <WhenLoaded loaded={loaded}>
        {ledger => (
          <>
            <Stats
              rows={ledgerSums.map(name => ({
                label: t(`ledger.${name}`),
                value: writeNumber(ledger[name], locale),
              }))}
            />
            <h2>{t('kind.financeActivity')}</h2>
            {ledger.operations.length === 0 && <p role="status">{t('noData')}</p>}
            {ledger.operations.length > 0 && (
              <DataTable
                label={t('kind.financeActivity')}
                rows={ledger.operations.map(one => ({ ...one, id: one.reference }))}
                columns={[
                  { key: 'kind', label: t('type'), render: ({ kind }) => t(`operation.${kind}`) },
                  {
                    key: 'day',
                    label: t('day'),
                    // Formatted in UTC, as a date without a time is parsed as midnight there and
                    // could otherwise slip to the day before.
                    render: ({ day }) => dateTimeService.formatEventDay(day, { timeZone: 'UTC' }),
                  },
                  {
                    key: 'state',
                    label: t('stateLabel'),
                    // The state chooses both the colour and the words, so the meaning does not
                    // depend on colour alone.
                    render: ({ state }) => (
                      <Tag size="m" tone={tones[state]}>
                        {t(`outcome.${state}`)}
                      </Tag>
                    ),
                  },
                  {
                    key: 'reference',
                    label: t('reference'),
                    priority: 3,
                    // The reader admits just 32 lowercase hexadecimal digits here. The same value
                    // serves as the row id, so it has to be unique within the list.
                    render: ({ reference }) => <code>{reference}</code>,
                  },
                ]}
              />
            )}
          </>
        )}
      </WhenLoaded>
    </>
  );
}
