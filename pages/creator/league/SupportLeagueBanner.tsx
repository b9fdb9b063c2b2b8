import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import './SupportLeagueBanner.css';

/** The way to the league, for those who look at who is live. */
export function SupportLeagueBanner({ category }: { category: string | null }) {
  const { t } = useTranslation('publisher');
  const { dialogs } = useShell();
  const load = async () => (await import('./LiveKivoMonthlyRanking.tsx')).LiveKivoMonthlyRanking;
  return (
    <ListRow
      className="creator-league-way"
      start={<Icon name="badge" size={20} />}
      title={t('ranking.title')}
      detail={t('league.open')}
      end={<Icon name="caretRight" size={16} />}
      onClick={() => dialogs.open(load, { category })}
    />
  );
}
