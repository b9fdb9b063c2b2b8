/*
 * Shows the daily counts of one section of the panel over 7 or 30 days. The period is kept here;
 * it decides what is requested and goes on to the Ledger, which follows the table when the section
 * is finance. The opened row belongs to the parent: a click goes up through onOpen and comes back
 * as opened. Finance rows cannot be opened, and a refusal replaces the whole table with a message.
 */
import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { DataTable } from '#ui/data/DataTable.tsx';
import { adminReads, isForbidden, type Period } from '../adminReads.ts';
import type { AdminSection, DailyRecord } from '../adminRecords.ts';
import { Ledger } from './Ledger.tsx';

interface DailyRecordsProps {
  section: Exclude<AdminSection, 'overview'>;
  opened: DailyRecord | undefined;
  /**
   * The period travels with the record because the request for its states needs it as well.
   * Undefined closes whatever is open.
   */
  onOpen: (record: (DailyRecord & { readonly period: Period }) | undefined) => void;
}

/**
 * The records carry no id, so day and kind form one, such as "2024-05-01 activeUsers". The same
 * function marks the selected row, so both sides must go on using it.
 */
const idOf = ({ day, kind }: DailyRecord) => `${day} ${kind}`;

/** How much came about on each day. */
export function DailyRecords({ section, opened, onOpen }: DailyRecordsProps) {
  const { t, locale } = useTranslation('admin');
  const [period, setPeriod] = useState<Period>(7);
  // Section and period are both in the key, so that "users 7" and "users 30" count as different
  // loads.
  const loaded = useLoaded(`${section} ${period}`, () => adminReads.listDays(section, period));
  return (
    <section aria-label={t('daily')} className="operator-admin-days">
      <header>
        <h2>{t('daily')}</h2>
        <Segmented
          label={t('daily')}
          value={period === 7 ? 'recent' : 'extended'}
          options={(['recent', 'extended'] as const).map(value => ({ value, label: t(value) }))}
          onChange={value => {
            setPeriod(value === 'recent' ? 7 : 30);
            // The opened record was taken from the list of the former period and carries that
            // period, so it is closed along with the change.
            onOpen(undefined);
          }}
        />
      </header>
      {isForbidden(loaded) ? (
        <p role="status">{t('denied')}</p>
      ) : (
        <WhenLoaded loaded={loaded} empty={<p role="status">{t('noData')}</p>}>
          {days => (
            <DataTable<DailyRecord & { readonly id: string }>
              label={t('daily')}
              rows={days.map(one => ({ ...one, id: idOf(one) }))}
              selectedId={opened && idOf(opened)}
              onOpen={section === 'finance' ? undefined : one => onOpen({ ...one, period })}
              columns={[
                {
                  key: 'day',
                  label: t('day'),
                  // A bare date is parsed as midnight UTC. Written in a zone west of it,
                  // 2024-05-01 would appear as 30 April.
                  render: ({ day }) => dateTimeService.formatEventDay(day, { timeZone: 'UTC' }),
                },
                { key: 'kind', label: t('type'), render: ({ kind }) => t(`kind.${kind}`) },
                {
                  key: 'total',
                  label: t('count'),
                  align: 'end',
                  render: ({ total }) => writeNumber(total, locale),
                },
              ]}
            />
          )}
        </WhenLoaded>
      )}
      {section === 'finance' && <Ledger period={period} />}
    </section>
  );
}
