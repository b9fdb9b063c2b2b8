import { useLoaded } from '#core/loading/useLoaded.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { writeMoney } from '#i18n/translation/writeMoney.ts';
import { hasFailed, WhenFailed } from '#shell/notices/WhenFailed.tsx';
import { DataTable } from '#ui/data/DataTable.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { type AdRevenue, ownAdBreaks } from '../controlRoom/ownAdBreaks.ts';
import { earningsText } from './earningsText.ts';

/** What ads in one's streams have earned. Nothing stands here before the first. */
export function CreatorAdRevenuePanel() {
  const { t, locale } = earningsText.useTexts();
  const revenue = useLoaded('own', ownAdBreaks.readAdRevenue);
  if (hasFailed(revenue)) {
    return (
      <section aria-label={t('adRevenue')}>
        <GroupHeading>{t('adRevenue')}</GroupHeading>
        <WhenFailed loaded={revenue} />
      </section>
    );
  }
  if (revenue.state !== 'there' || !revenue.data.breaks) return null;
  const { breaks, creatorMinor, pendingMinor, rows } = revenue.data;
  const money = (minor: number) => writeMoney({ currency: 'TRY', minor }, locale);
  return (
    <section aria-label={t('adRevenue')}>
      <GroupHeading hint={t('adRevenue.payout')}>{t('adRevenue')}</GroupHeading>
      <Stats
        rows={[
          { label: t('adRevenue.breaks'), value: writeNumber(breaks, locale) },
          { label: t('adRevenue.yourShare'), value: money(creatorMinor) },
          { label: t('adRevenue.pending'), value: money(pendingMinor) },
        ]}
      />
      <DataTable<AdRevenue['rows'][number]>
        label={t('adRevenue')}
        columns={[
          { key: 'label', label: t('adRevenue.stream'), render: row => row.label },
          {
            key: 'breaks',
            label: t('adRevenue.breaks'),
            align: 'end',
            render: row => writeNumber(row.breaks, locale),
          },
          { key: 'netMinor', label: t('adRevenue.net'), align: 'end', render: row => money(row.netMinor) },
          { key: 'creatorMinor', label: t('adRevenue.share'), align: 'end', render: row => money(row.creatorMinor) },
        ]}
        rows={rows}
      />
    </section>
  );
}
