import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { Progress } from '#ui/data/Progress.tsx';

/** How much of a new version has arrived, until all of it is there. */
export function UpdateProgress({ percent }: { percent: number | null }) {
  const { t } = useSettingsTranslation();
  if (percent === null || percent === 100) return null;
  return <Progress value={percent} max={100} label={t('update.downloadProgress', { percent })} />;
}
