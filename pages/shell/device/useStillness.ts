import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { followMedia } from '#ui/layout/followMedia.ts';

const stillness = followMedia('(prefers-reduced-motion: reduce)');

/** Whether the person wants less motion, by the settings of the application or of the system. Films don't begin then. */
export function useStillness(): boolean {
  const isChosen = useStoreValue(settingsService, ({ accessibilitySettings }) => accessibilitySettings.reducedMotion);
  const isWantedEverywhere = useStoreValue(stillness);
  return isChosen || isWantedEverywhere;
}
