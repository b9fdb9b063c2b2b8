import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import './SupportLeagueBanner.css';

const load = async () => (await import('./LiveKivoMonthlyRanking.tsx')).LiveKivoMonthlyRanking;

/** The way to who was given most in a month. The league counts in its own way, so their places differ. */
export function MonthlyRankingRow({ category }: { category: string | null }) {
  const { t } = useTranslation('publisher');
  const { dialogs } = useShell();
  return (
    <ListRow
      className="creator-league-way"
      start={<Icon name="gift" size={20} />}
      title={t('ranking.title')}
      detail={t('ranking.open')}
      end={<Icon name="caretRight" size={16} />}
      onClick={() => dialogs.open(load, { category })}
    />
  );
}
