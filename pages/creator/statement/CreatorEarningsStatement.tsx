import { useState } from 'react';
import { offerDownload } from '#core/download/offerDownload.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { ownStream } from '#live/broadcast/ownStream.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { openGiftChoices } from '../gifts/openGiftChoices.ts';
import { receivedGiftsText } from '../gifts/receivedGiftsText.ts';
import { useGiftNews } from '../gifts/useGiftNews.ts';
import { CreatorMonthlyGiftEarnings } from '../league/CreatorMonthlyGiftEarnings.tsx';
import { readCreatorGiftStatement, type StatementPeriod, statementPeriods } from './creatorGiftStatement.ts';
import { exportCreatorGiftCsv } from './exportCreatorGiftCsv.ts';
import { StatementFigures } from './parts/StatementFigures.tsx';
import { StatementLists } from './parts/StatementLists.tsx';
import './CreatorEarningsStatement.css';

/** Where gifts aren't open yet, this month's sum is known all the same. */
function BeforeGifts() {
  const { t } = receivedGiftsText.useTexts();
  return (
    <div className="creator-statement">
      <Notice icon="gift">{t('notOpen')}</Notice>
      <CreatorMonthlyGiftEarnings />
    </div>
  );
}

/** What a creator was given in their streams, when and by whom, and what of it is theirs. */
export function CreatorEarningsStatement() {
  const { t } = receivedGiftsText.useTexts();
  const shell = useShell();
  const [period, setPeriod] = useState<StatementPeriod>('30');
  const statement = useLoaded(period, () => readCreatorGiftStatement(period));
  // What is given in the stream that they show meanwhile counts at once.
  useGiftNews(useStoreValue(shell.use(ownStream)) ?? undefined, statement.reload);
  if (statement.state === 'failed' && statement.error.code === 'NOT_OFFERED') return <BeforeGifts />;
  const there = statement.state === 'there' && statement.data.receivedKivo > 0 ? statement.data : undefined;
  return (
    <div className="creator-statement" data-creator-kivo="publisher">
      <header>
        <Segmented
          label={t('period')}
          value={period}
          options={statementPeriods.map(value => ({ value, label: t(`period.${value}`) }))}
          onChange={setPeriod}
        />
        <div>
          {there && (
            <Button
              icon="download"
              onClick={() => offerDownload('kivo-gifts.csv', exportCreatorGiftCsv(there), 'text/csv;charset=utf-8')}
            >
              {t('download')}
            </Button>
          )}
          <Button icon="settings" onClick={() => void openGiftChoices(shell)}>
            {t('choices')}
          </Button>
        </div>
      </header>
      <WhenLoaded loaded={statement} skeleton={<Skeleton shape="card" rows={3} />}>
        {data => (
          <>
            <StatementFigures statement={data} />
            {data.receivedKivo > 0 || data.adjustments.length > 0 ? (
              <StatementLists statement={data} />
            ) : (
              <EmptyRoom scene="campfire" title={t('empty')} text={t('empty.hint')} />
            )}
          </>
        )}
      </WhenLoaded>
    </div>
  );
}
