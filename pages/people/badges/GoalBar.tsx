import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { writePercent } from '#i18n/languages/writePercent.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Progress } from '#ui/data/Progress.tsx';
import type { RewardProgressItem } from './badgeProgress.ts';
import './GoalBar.css';

/** How far the person is with one thing that counts towards a badge. */
export function GoalBar({ progress: { metric, status, current, target } }: { progress: RewardProgressItem }) {
  const { t, locale } = useTranslation('profile');
  const isShare = metric === 'accuracy';
  const [reached, wanted] = [current, target].map(value =>
    isShare ? writePercent(value / 100, locale, 1) : writeNumber(value, locale, 1),
  );
  const isPending = status === 'pending';
  const label = t(`progress.${metric}`);
  const counted =
    metric === 'rank' ? `${reached} · ${t('progress.top', { target: wanted! })}` : `${reached} / ${wanted}`;
  const value = isPending ? t('progress.pending') : counted;
  return (
    <div className="people-goal">
      <span>{label}</span>
      <b>{value}</b>
      {!isPending && metric !== 'rank' && (
        <Progress label={joinLabel(label, value, locale)} value={Math.min(current, target)} max={target} />
      )}
    </div>
  );
}
