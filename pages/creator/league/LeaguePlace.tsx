import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { leagueWinners } from './leagueWinners.ts';

/** Stands beside the name of the five whom viewers support most this month. Nothing for all others. */
export function LeaguePlace({ userId }: { userId: string }) {
  const { t } = useTranslation('publisher');
  const place = useStoreValue(useShell().use(leagueWinners), winners => winners.get(userId));
  return (
    place !== undefined && (
      <Tag tone="accent" title={t('league.publisherRank', { rank: place })}>
        #{place}
      </Tag>
    )
  );
}
