import type { ReactNode } from 'react';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { writeMoney } from '#i18n/translation/writeMoney.ts';
import { readStreamTitle } from '#live/shares/liveShare.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { DataTable } from '#ui/data/DataTable.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { KivoCoin } from '../../gifts/KivoCoin.tsx';
import { formatKivoAmount } from '../../gifts/kivoGifts.ts';
import { receivedGiftsText } from '../../gifts/receivedGiftsText.ts';
import type { CreatorGiftStatement } from '../creatorGiftStatement.ts';

const giftTiers = [1, 2, 3, 4, 5] as const;

/** Where the gifts of a statement came from. */
export function StatementLists({ statement }: { statement: CreatorGiftStatement }) {
  const { t, locale } = receivedGiftsText.useTexts();
  const { t: tGifts } = useTranslation('gifts');
  const { t: tCreator } = useTranslation('publisher');
  const { currency, streams, topSupporters, tiers, goals, adjustments } = statement;
  const writeKivo = (amount: number) => formatKivoAmount(amount, locale);
  return (
    <>
      <Part region="streams" title={t('streams')}>
        <DataTable
          label={t('streams')}
          rows={streams.map(stream => ({ ...stream, id: stream.sessionId ?? '' }))}
          columns={[
            { key: 'title', label: t('stream'), render: ({ title }) => readStreamTitle(title) || t('stream.unnamed') },
            {
              key: 'date',
              label: t('date'),
              priority: 2,
              render: ({ date }) => dateTimeService.formatEventDay(date, { timeZone: 'UTC' }),
            },
            { key: 'kivo', label: t('received'), align: 'end', render: ({ spentKivo }) => writeKivo(spentKivo) },
            {
              key: 'money',
              label: t('forYou'),
              align: 'end',
              render: ({ accrualMinor: minor }) => writeMoney({ currency, minor }, locale),
            },
            {
              key: 'state',
              label: tCreator('revenue.state'),
              priority: 2,
              render: ({ state }) => (state === 'PENDING' ? t('payout.pending') : state),
            },
          ]}
        />
      </Part>
      <div className="creator-statement-pair">
        <Part region="supporters" title={t('top')}>
          {topSupporters.map(({ publicSender, amountKivo }, place) => (
            <SettingRow
              // biome-ignore lint/suspicious/noArrayIndexKey: two people may have the same name
              key={place}
              label={publicSender ?? tGifts('shown.somebody')}
              control={writeKivo(amountKivo)}
            />
          ))}
        </Part>
        <Part region="tiers" title={t('sizes')}>
          {giftTiers.map(tier => (
            <div key={tier} className="creator-statement-size">
              <KivoCoin tier={tier} size={22} />
              {tGifts(`tier.${tier}`)}
              <b>{writeNumber(tiers[tier - 1] ?? 0, locale)}</b>
            </div>
          ))}
        </Part>
      </div>
      {adjustments.length > 0 && (
        <Part
          region="adjustments"
          title={t('takenBack')}
          count={writeMoney(
            { currency, minor: -adjustments.reduce((sum, { amountMinor }) => sum + amountMinor, 0) },
            locale,
          )}
        >
          {adjustments.map(({ giftId, kind, amountMinor: minor, at }) => (
            <SettingRow
              key={giftId}
              label={t(`takenBack.${kind}`)}
              hint={dateTimeService.formatCompactDateTime(at)}
              control={writeMoney({ currency, minor: -minor }, locale)}
            />
          ))}
        </Part>
      )}
      {goals.length > 0 && (
        <Part region="goal-history" title={t('goals')}>
          {goals.map(({ goalId, name, status, progressKivo, targetKivo }) => (
            <SettingRow
              key={goalId}
              label={name}
              hint={t('progress', { now: writeNumber(progressKivo, locale), target: writeNumber(targetKivo, locale) })}
              control={status === 'completed' && <Tag tone="success">{t('goal.reached')}</Tag>}
            />
          ))}
        </Part>
      )}
    </>
  );
}

interface PartProps {
  region: string;
  title: string;
  count?: string;
  children: ReactNode;
}

const Part = ({ region, title, count, children }: PartProps) => (
  <section aria-label={title} data-creator-kivo={region}>
    <GroupHeading count={count}>{title}</GroupHeading>
    {children}
  </section>
);
