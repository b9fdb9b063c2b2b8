import { useLoaded } from '#core/loading/useLoaded.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { financeText } from '../financeText.ts';
import { leagueTiers } from './leagueTiers.ts';

const loadDialog = async () => (await import('./LeagueDialog.tsx')).LeagueDialog;

/** From how much Kivo on somebody stands higher in the monthly league, and the way to change that. */
export function LeagueRow() {
  const { t, locale } = financeText.useTexts();
  const { userId, dialogs } = useShell();
  const tiers = useLoaded(userId, leagueTiers.read);
  if (tiers.state !== 'there') return null;
  const { format } = new Intl.NumberFormat(getUiLanguageTag(locale));
  const { middle, top } = tiers.data;
  return (
    <ListRow
      title={t('league.title')}
      detail={t('league.now', { middle: format(middle), top: format(top) })}
      onClick={() => dialogs.open(loadDialog, { tiers: tiers.data })}
    />
  );
}
