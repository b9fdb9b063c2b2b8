/*
 * Shows a creator the money held for them this month, with the points and the month it belongs to,
 * and a button to the revenue statement. The amounts come from the league service through
 * `useLoaded`, and `WhenLoaded` draws them once they are there. Heading and button stand outside
 * of it, so they don't depend on that answer.
 */
import { use } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { writeMoney } from '#i18n/translation/writeMoney.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { writeMonth } from './months.ts';
import { supportLeagueService } from './supportLeagueService.ts';
import './LeagueCards.css';

/**
 * The dialog's code is imported only when this function is called, so the card doesn't bring it
 * along.
 */
const loadDialog = async () => (await import('../revenue/RevenueStatementDialog.tsx')).RevenueStatementDialog;

/** What the person's viewers gave them this month, and what is kept of it until they can have it. */
export function CreatorMonthlyGiftEarnings() {
  const { t, locale } = useTranslation('publisher');
  const { dialogs, userId } = useShell();
  // `readOwnEarnings` takes no arguments, so the id given here never reaches the backend call.
  const earnings = useLoaded(userId, supportLeagueService.readOwnEarnings);
  // The heading's level is 3 less the lift from the context: a lift of 1 has it announced as level
  // 2.
  return (
    <section className="creator-league-card" aria-label={t('ranking.studioTitle')}>
      <h3 aria-level={3 - use(HeadingLift)}>{t('ranking.studioTitle')}</h3>
      <WhenLoaded loaded={earnings} skeleton={<Skeleton shape="line" rows={2} />}>
        {({ monthStart, rankingPoints: points, heldMinor: minor, currency }) => (
          <>
            <p>
              <b>{writeMoney({ currency, minor }, locale)}</b>
            </p>
            <small>
              {writeMonth(monthStart, locale)} ·{' '}
              {t('ranking.points', { count: points, points: writeNumber(points, locale) })}
            </small>
            <small>{t('ranking.payoutClosed')}</small>
          </>
        )}
      </WhenLoaded>
      <Button kind="quiet" size="s" onClick={() => dialogs.open(loadDialog, {})}>
        {t('revenue.open')}
      </Button>
    </section>
  );
}
