/*
 * Lists the rows of `publisherPayouts` in a `DecisionDesk` without a pane, so there is nothing to
 * decide with. The lane uses the common fields in its own way: `title` holds the currency, and
 * `detail` is what the creator column shows.
 */
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { DecisionDesk } from '../../deciding/DecisionDesk.tsx';
import type { LaneRow } from '../laneRecords.ts';
import { reviewLanes } from '../reviewLanes.ts';
import { LaneStatus } from './LaneStatus.tsx';
import { reviewLaneTexts } from './reviewLaneTexts.ts';

/** What creators are owed and how far that is. Operators only read it. */
export function PayoutsDesk() {
  const { t, locale } = reviewLaneTexts.useTexts();
  return (
    <DecisionDesk<LaneRow<'publisherPayouts'>>
      title="desk.publisherPayouts"
      load={() => reviewLanes.list('publisherPayouts')}
      columns={[
        { key: 'creator', label: t('name.publisherPayouts'), render: ({ detail }) => <bdi>{detail}</bdi> },
        {
          key: 'status',
          label: t('field.status'),
          priority: 2,
          render: ({ status }) => <LaneStatus status={status} />,
        },
        {
          key: 'amount',
          label: t('field.amount'),
          align: 'end',
          // `amountMinor` is checked as a whole number of up to 19 digits, more than a JavaScript
          // number holds exactly. It goes to the format as it came, with no arithmetic on the way.
          render: ({ title: currency, amountMinor }) => createMoneyFormat(currency, locale).writeDigits(amountMinor),
        },
        {
          key: 'since',
          label: t('field.updated'),
          align: 'end',
          priority: 3,
          render: ({ updatedAt }) => dateTimeService.formatCompactDateTime(updatedAt),
        },
      ]}
    >
      <p>{t('payoutsReadOnly')}</p>
    </DecisionDesk>
  );
}
