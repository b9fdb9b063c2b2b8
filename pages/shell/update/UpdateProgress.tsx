import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { Progress } from '#ui/data/Progress.tsx';

/** How much of a new version has arrived. */
export function UpdateProgress({ percent }: { percent: number | null }) {
  const { t } = useSettingsTranslation();
  return percent !== null && <Progress value={percent} max={100} label={t('update.downloadProgress', { percent })} />;
}
