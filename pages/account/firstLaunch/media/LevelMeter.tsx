import { useTranslation } from '#i18n/translation/useTranslation.ts';

const bars = 36;

/** How loud somebody is, from 0 to 1. */
export function LevelMeter({ level }: { level: number }) {
  const { t } = useTranslation('firstLaunch');
  const value = Math.round(level * 100);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a <meter> has no bars
    <div
      className="account-media-level"
      role="meter"
      aria-label={t('audioVideo.inputLevel')}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={value}
      aria-valuetext={t('audioVideo.inputLevelPercent', { value })}
    >
      {Array.from({ length: bars }, (_, bar) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the bars don't move
        <i key={bar} data-on={level * bars > bar} />
      ))}
    </div>
  );
}
