import { useLoaded } from '#core/loading/useLoaded.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import { useUnmissed } from '#core/loading/useUnmissed.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { openSupportLeague } from './openSupportLeague.ts';
import { supportLeagueService } from './supportLeagueService.ts';

const pause = 60_000;

/** Where a creator stands this month, for those who watch them. Nothing for whoever has no place yet. */
export function SupportLeagueWatchRank({ userId }: { userId: string }) {
  const { t, locale } = useTranslation('publisher');
  const standing = useLoaded(userId, () => supportLeagueService.readRank(userId));
  useLookRegularly(standing.reload, pause);
  // It stands beside a stream that goes on, and is read again by itself.
  useUnmissed(standing);
  const rank = standing.state === 'there' ? standing.data.rank : null;
  if (rank === null) return null;
  return (
    <Button kind="quiet" size="s" icon="badge" onClick={() => openSupportLeague(locale)}>
      {t('league.publisherRank', { rank })}
    </Button>
  );
}
