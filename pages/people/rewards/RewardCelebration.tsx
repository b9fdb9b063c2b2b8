import type { UiLanguageCode } from '#contract/languages.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { writeUnit } from '#i18n/languages/writeUnit.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { badgeText } from '../badges/badgeText.ts';
import { formatRewardPeriod } from '../records/formatRewardPeriod.ts';
import { rewardCopy, rewardRuleLabel } from '../records/rewardCopy.ts';
import { RewardBadgeArt } from './RewardBadgeArt.tsx';
import { rewardCelebrations } from './rewardCelebrations.ts';
import type { RewardGrant } from './rewardGrant.ts';
import { useGrantedBadge } from './useGrantedBadge.ts';
import './RewardCelebration.css';

/** What somebody has won, with what comes with it. */
export function RewardCelebration() {
  const { locale } = useTranslation('notifications');
  const celebrations = useShell().use(rewardCelebrations);
  const { grant, isShare, hasMore, isAnimated, isBusy, feedback } = useStoreValue(celebrations);
  const badge = useGrantedBadge(grant);
  if (!grant) return null;
  const copy = rewardCopy(locale);
  const { close, pin, share } = celebrations;
  const isGranted = grant.status === 'granted';
  return (
    <Dialog
      open
      onClose={close}
      className="people-reward"
      kicker={isGranted ? (isShare ? copy.share : copy.won) : copy.revoked}
      title={rewardRuleLabel(grant.rule, locale, badge && badgeText(badge.name_i18n, locale))}
      description={formatRewardPeriod(grant.period, locale)}
      actions={
        <>
          {hasMore && (
            <Button kind="quiet" onClick={close}>
              {copy.next}
            </Button>
          )}
          {isGranted && grant.badgeId && !isShare && (
            <Button disabled={isBusy} onClick={pin}>
              {copy.pin}
            </Button>
          )}
          {isGranted && (
            <Button
              kind={isShare ? 'primary' : 'default'}
              busy={isBusy}
              data-dialog-initial-focus={isShare || undefined}
              onClick={share}
            >
              {copy.share}
            </Button>
          )}
        </>
      }
    >
      {isGranted && (
        <div className="people-reward-badge" data-animated={isAnimated && !isShare} data-prestige={grant.prestige}>
          <RewardBadgeArt notice={grant} badge={badge} />
        </div>
      )}
      {isGranted && <Effects effects={grant.effects} locale={locale} />}
      <p role="status">{feedback && copy[feedback]}</p>
    </Dialog>
  );
}

const planNames: Record<string, string> = { PRO: 'Pro' };

function Effects({ effects, locale }: { effects: RewardGrant['effects']; locale: UiLanguageCode }) {
  const { plan, planMonths = 0, featuredDays = 0 } = effects;
  const count = (amount: number, unit: 'month' | 'day') => writeUnit(amount, unit, locale, 'long');
  const copy = rewardCopy(locale);
  const name = plan === 'RODOZOD' ? copy.honorary : (planNames[plan ?? ''] ?? 'Plus');
  const hasPlan = plan !== undefined && planMonths > 0;
  if (!hasPlan && featuredDays <= 0) return null;
  return (
    <ul>
      {hasPlan && <li>{`${name} · ${count(planMonths, 'month')}`}</li>}
      {featuredDays > 0 && <li>{`${copy.featured} · ${count(featuredDays, 'day')}`}</li>}
    </ul>
  );
}
