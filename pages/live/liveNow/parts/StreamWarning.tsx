import { liveNowText } from '../../texts/liveNowText.ts';
import type { ShownShare } from './StreamCover.tsx';

/** What people should know before they watch. */
export function StreamWarning({ share: { contentWarning, isAgeRestricted } }: { share: ShownShare }) {
  const { t } = liveNowText.useTexts();
  if (!contentWarning && !isAgeRestricted) return null;
  return (
    <span className="live-now-plate live-now-warning">
      {[isAgeRestricted && t('card.adults'), contentWarning].filter(Boolean).join(' · ')}
    </span>
  );
}
