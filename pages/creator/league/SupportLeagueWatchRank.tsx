import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { lookRegularly } from '#core/realtime/lookRegularly.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { supportLeagueService } from './supportLeagueService.ts';

const loadDialog = async () => (await import('./LiveKivoMonthlyRanking.tsx')).LiveKivoMonthlyRanking;

const pause = 60_000;

/** Where a creator stands this month, for those who watch them. Nothing for whoever has no place yet. */
export function SupportLeagueWatchRank({ userId }: { userId: string }) {
  const { t } = useTranslation('publisher');
  const { dialogs } = useShell();
  const standing = useLoaded(userId, () => supportLeagueService.readRank(userId));
  useEffect(() => lookRegularly(standing.reload, pause), [standing.reload]);
  const rank = standing.state === 'there' ? standing.data.rank : null;
  if (rank === null) return null;
  const openLeague = () => dialogs.open(loadDialog, {});
  return (
    <Button kind="quiet" size="s" icon="badge" onClick={openLeague}>
      {t('league.publisherRank', { rank })}
    </Button>
  );
}
