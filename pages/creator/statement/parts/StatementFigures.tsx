import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { writeMoney } from '#i18n/translation/writeMoney.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Chart } from '#ui/data/Chart.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { formatKivoAmount } from '../../gifts/kivoGifts.ts';
import { receivedGiftsText } from '../../gifts/receivedGiftsText.ts';
import type { CreatorGiftStatement } from '../creatorGiftStatement.ts';

/** The sums of a statement: what came in the period, and how the money stands. */
export function StatementFigures({ statement }: { statement: CreatorGiftStatement }) {
  const { t, locale } = receivedGiftsText.useTexts();
  const { currency } = statement;
  const daily = fillDays(statement.daily);
  const write = (minor: number) => writeMoney({ currency, minor }, locale);
  return (
    <>
      <Stats
        rows={[
          { label: t('received'), value: formatKivoAmount(statement.receivedKivo, locale) },
          { label: t('forYou'), value: write(statement.creatorAccrualMinor) },
          { label: t('people'), value: writeNumber(statement.supporterCount, locale) },
          { label: t('average'), value: formatKivoAmount(statement.averageKivo, locale) },
        ]}
      />
      {daily.length > 1 && (
        <div data-creator-kivo="chart">
          <Chart
            label={t('daily')}
            series={[{ label: 'Kivo', values: daily.map(({ spentKivo }) => spentKivo) }]}
            times={daily.map(({ date }) => dateTimeService.formatEventDay(date, { timeZone: 'UTC' }))}
            details={[
              { label: t('forYou'), values: daily.map(({ accrualMinor }) => write(accrualMinor)) },
              { label: t('takenBack'), values: daily.map(({ adjustmentMinor }) => write(0 - adjustmentMinor)) },
            ]}
            outstanding={greatDay}
          />
        </div>
      )}
      <section aria-label={t('payout')} data-creator-kivo="payout">
        <GroupHeading
          hint={t('payout.hint', { days: statement.holdDays })}
          action={<Button disabled>{t('payout.take')}</Button>}
        >
          {t('payout')}
        </GroupHeading>
        <Stats
          rows={[
            { label: t('payout.pending'), value: write(statement.pendingMinor) },
            { label: t('payout.yours'), value: write(statement.eligibleMinor) },
            { label: t('payout.paid'), value: write(statement.paidMinor) },
          ]}
        />
      </section>
    </>
  );
}

const day = 86_400_000;
/** Kivo from which on a day stands out. */
const greatDay = 10_000;

/** With the days between on which nothing was given. */
function fillDays(daily: CreatorGiftStatement['daily']): CreatorGiftStatement['daily'] {
  const known = new Map(daily.map(one => [one.date, one]));
  const [first, last] = [daily[0], daily.at(-1)].map(one => (one ? Date.parse(one.date) : 0)) as [number, number];
  return Array.from({ length: daily.length && (last - first) / day + 1 }, (_, at) => {
    const date = new Date(first + at * day).toISOString().slice(0, 10);
    return known.get(date) ?? { date, spentKivo: 0, accrualMinor: 0, adjustmentMinor: 0 };
  });
}
