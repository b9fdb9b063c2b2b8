import { useSecondFactor } from '#account/screens/useSecondFactor.ts';
import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import type { OverviewPartProps } from '../../center/overviewParts.ts';
import { wantsSecondFactor } from '../../center/wantsSecondFactor.ts';
import { financeText } from '../financeText.ts';
import { leagueTiers } from './leagueTiers.ts';

const loadDialog = async () => (await import('./LeagueDialog.tsx')).LeagueDialog;

/** From how much Kivo on somebody stands higher in the monthly league, and the way to change that. */
export function SupportLeagueThresholdCard({ turn }: OverviewPartProps) {
  const { t, locale } = financeText.useTexts();
  const { retry } = useUiTexts();
  const { userId, dialogs } = useShell();
  const tiers = useLoaded(userId, leagueTiers.read);
  useReloadAfter(turn, tiers.reload);
  const secondFactor = useSecondFactor(tiers.reload);
  const refusal = useFailure(tiers);
  if (tiers.state === 'waiting') return null;
  const isLocked = refusal !== undefined && wantsSecondFactor(refusal);
  // For whoever may not change it, it isn't there at all.
  if (refusal?.code === 'NOT_OFFERED' || (refusal?.status === 403 && !isLocked)) return null;
  return (
    <section aria-label={t('league.title')}>
      <GroupHeading>{t('league.title')}</GroupHeading>
      {tiers.state === 'there' ? (
        <ListRow
          title={t('league.now', {
            middle: writeNumber(tiers.data.middle, locale),
            top: writeNumber(tiers.data.top, locale),
          })}
          onClick={() => dialogs.open(loadDialog, { tiers: tiers.data })}
        />
      ) : (
        <Notice
          tone="warning"
          icon="warning"
          action={isLocked ? secondFactor : { label: retry, onSelect: tiers.reload }}
        >
          {t(isLocked ? 'league.verify' : 'league.unavailable')}
        </Notice>
      )}
    </section>
  );
}
