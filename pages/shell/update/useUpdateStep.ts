/*
 * Turns the status in the updater's store into at most one labelled action, and starts to follow
 * the updater once the component is mounted.
 */
import { useEffect } from 'react';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { updaterService } from '#core/update/updaterService.ts';

/**
 * The methods are passed on detached from the service, so they have to work without `this`.
 */
const steps = {
  available: ['update.downloadUpdate', updaterService.downloadUpdate],
  download_failed: ['update.retryDownload', updaterService.downloadUpdate],
  ready_to_install: ['update.restartInstall', updaterService.installUpdate],
  install_failed: ['update.retry', updaterService.checkForUpdates],
} as const;

/** How the host's updater stands, and the one next step towards a newer version. */
export function useUpdateStep() {
  const { t } = useSettingsTranslation();
  const state = useStoreValue(updaterService);
  useEffect(updaterService.follow, []);
  // A status that the table lacks gives no step, so callers must cope with `step` being undefined.
  const step = state.status in steps ? steps[state.status as keyof typeof steps] : undefined;
  return {
    state,
    /** In the person's words. */
    news: t(`update.state.${state.status}`),
    step: step && { label: t(step[0]), take: () => void step[1]() },
  };
}
