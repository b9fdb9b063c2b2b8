import { useShownTogether } from '#core/loading/useShownTogether.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { centerRouteKey } from '../centerRouteKey.ts';
import type { OperatorDesk, WaitingWork } from '../operatorDesks.ts';
import type { WantedRecord } from '../useWantedRecord.ts';

const most = 8;
/** In milliseconds: so long the list waits for desks that answer late. */
const patience = 2_000;
const ranks = { urgent: 0, high: 1, normal: 2, low: 2 };

interface WaitingListProps {
  /** Those that tell what waits there. */
  desks: readonly OperatorDesk[];
  at(desk: OperatorDesk): WaitingWork | undefined;
  isUnread(desk: OperatorDesk): boolean;
  onOpen: (desk: string, wanted?: WantedRecord) => void;
}

/** What somebody should do next, wherever it waits: the urgent first, and then what has waited longest. */
export function WaitingList({ desks, at, isUnread, onOpen }: WaitingListProps) {
  const { t, locale } = useTranslation('operations');
  const known = desks.flatMap(desk => at(desk)?.first.map(work => ({ ...work, desk })) ?? []);
  const first = known
    .toSorted((one, other) => {
      const [rank, otherRank] = [one, other].map(({ urgency }) => ranks[urgency ?? 'normal']) as [number, number];
      return rank - otherRank || one.since.localeCompare(other.since);
    })
    .slice(0, most);
  const unread = desks.filter(isUnread);
  const isWhole = desks.every(desk => at(desk) || isUnread(desk));
  // What comes later may belong before what is there already.
  const isShown = useShownTogether(known.length > 0, isWhole, patience);
  if (!desks.length) return null;
  if (!isWhole && !isShown) {
    return (
      <section aria-label={t('queue')}>
        <GroupHeading>{t('queue')}</GroupHeading>
        <Skeleton rows={4} />
      </section>
    );
  }
  return (
    <section aria-label={t('queue')}>
      <GroupHeading>{t('queue')}</GroupHeading>
      {!first.length && !unread.length && <p className="operator-overview-none">{t('none')}</p>}
      {first.map(({ desk, id, title, urgency, since, record }) => (
        <ListRow
          key={`${centerRouteKey(desk)} ${id}`}
          start={<Icon name={desk.icon} />}
          title={title || t('unlabelled')}
          detail={desk.label(locale)}
          mark={
            urgency && <Tag tone={ranks[urgency] < ranks.normal ? 'danger' : 'neutral'}>{t(`urgency.${urgency}`)}</Tag>
          }
          end={dateTimeService.formatListTime(since)}
          onClick={() => onOpen(centerRouteKey(desk), { wantedId: id, wanted: record })}
        />
      ))}
      {unread.map(desk => (
        <ListRow
          key={centerRouteKey(desk)}
          start={<Icon name={desk.icon} />}
          title={desk.label(locale)}
          detail={t('numbers.missing')}
          onClick={() => onOpen(centerRouteKey(desk))}
        />
      ))}
    </section>
  );
}
