const bars = 36;

/** How loud somebody is, from 0 to 1. */
export const LevelMeter = ({ level, label }: { level: number; label: string }) => (
  // biome-ignore lint/a11y/useSemanticElements: a <meter> has no bars
  <div
    className="account-media-level"
    role="meter"
    aria-label={label}
    aria-valuemin={0}
    aria-valuemax={100}
    aria-valuenow={Math.round(level * 100)}
  >
    {Array.from({ length: bars }, (_, bar) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the bars don't move
      <i key={bar} data-on={level * bars > bar} />
    ))}
  </div>
);
