import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import type { OverviewPartProps } from '../../center/overviewParts.ts';
import { financeText } from '../financeText.ts';
import { leagueTiers } from './leagueTiers.ts';

const loadDialog = async () => (await import('./LeagueDialog.tsx')).LeagueDialog;

/** For these people it isn't there at all. */
const closed = ['PERMISSION_DENIED', 'FORBIDDEN', 'NOT_OFFERED'];
const locked = ['MFA_REQUIRED', 'STEP_UP_REQUIRED'];

/** From how much Kivo on somebody stands higher in the monthly league, and the way to change that. */
export function LeagueOverview({ turn }: OverviewPartProps) {
  const { t, locale } = financeText.useTexts();
  const { retry } = useUiTexts();
  const { userId, dialogs } = useShell();
  const tiers = useLoaded(userId, leagueTiers.read);
  useReloadAfter(turn, tiers.reload);
  if (tiers.state === 'waiting') return null;
  if (tiers.state === 'failed' && closed.includes(tiers.error.code)) return null;
  const { format } = new Intl.NumberFormat(getUiLanguageTag(locale));
  return (
    <section aria-label={t('league.title')}>
      <GroupHeading>{t('league.title')}</GroupHeading>
      {tiers.state === 'there' ? (
        <ListRow
          title={t('league.now', { middle: format(tiers.data.middle), top: format(tiers.data.top) })}
          onClick={() => dialogs.open(loadDialog, { tiers: tiers.data })}
        />
      ) : (
        <Notice tone="warning" icon="warning" action={{ label: retry, onSelect: tiers.reload }}>
          {t(locked.includes(tiers.error.code) ? 'league.verify' : 'league.unavailable')}
        </Notice>
      )}
    </section>
  );
}
