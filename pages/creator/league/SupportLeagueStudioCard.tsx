/*
 * Shows creators their own place and points of this month, and leads to the league's page and to
 * the one that explains it. The standing is read through the league service and its `reload` is
 * handed to `useLookRegularly`, so the card follows changes while it is shown.
 */
import { use } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { openOutside } from '#shell/links/openOutside.ts';
import { publicPage } from '#shell/links/publicPage.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { openSupportLeague } from './openSupportLeague.ts';
import { supportLeagueService } from './supportLeagueService.ts';
import './LeagueCards.css';

/**
 * Goes to `useLookRegularly` as the time between two looks.
 */
const pause = 60_000;

/** Where the person stands among all creators this month. */
export function SupportLeagueStudioCard() {
  const { t, locale } = useTranslation('publisher');
  const { userId } = useShell();
  // The id is needed twice: as the key of what is loaded and as the creator whose rank is asked
  // for.
  const standing = useLoaded(userId, () => supportLeagueService.readRank(userId));
  useLookRegularly(standing.reload, pause);
  // `readLeagueRank` lets rank and points through only together, both null or both at least 1.
  // Their types don't say so, which is why both are checked before they are written.
  return (
    <section className="creator-league-card" aria-label={t('league.yourRank')}>
      <h3 aria-level={3 - use(HeadingLift)}>{t('league.yourRank')}</h3>
      <WhenLoaded loaded={standing} skeleton={<Skeleton shape="line" rows={2} />}>
        {({ rank, bonusPoints }) =>
          rank === null || bonusPoints === null ? (
            <p>{t('league.unranked')}</p>
          ) : (
            <p>
              <b>#{rank}</b> {t('ranking.points', { count: bonusPoints, points: writeNumber(bonusPoints, locale) })}
            </p>
          )
        }
      </WhenLoaded>
      <Button kind="quiet" size="s" onClick={() => openSupportLeague(locale)}>
        {t('league.title')}
      </Button>
      <Button
        kind="quiet"
        size="s"
        icon="externalLink"
        onClick={() => void openOutside(publicPage('/rewards', locale))}
      >
        {t('league.howTo')}
      </Button>
    </section>
  );
}
