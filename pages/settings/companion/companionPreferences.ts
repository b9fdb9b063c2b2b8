/*
 * Reads and writes the companion preferences over the bridge. Both ways end in settle, which turns
 * a missing bridge, a rejected call and an empty answer into the same failure, so callers get a
 * result and needn't catch.
 */
import type { CompanionPreferences } from '#contract/exchanges/companionExchanges.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** The host's own. They stand in for what an older host doesn't know yet. */
export const DEFAULT_COMPANION_PREFERENCES: CompanionPreferences = Object.freeze({
  version: 1,
  startupMode: 'main',
  alwaysOnTop: false,
  compactDensity: false,
  closeToTray: true,
  showNotifications: true,
  theme: 'system',
  windowOpacity: 1,
  dockEdge: 'right',
  smartCollapse: true,
  dockAutoHide: false,
  gamingAutoDetect: false,
  gamingAutoDetectionExplicit: false,
  gamingProcessNames: [],
  gamingNotificationPolicy: 'direct-messages',
  shortcuts: {
    toggleMode: 'CommandOrControl+Shift+C',
    quickReply: 'CommandOrControl+Shift+Y',
    muteToggle: 'CommandOrControl+Shift+M',
  },
});

const unavailable = failure('COMPANION_PREFERENCES_UNAVAILABLE', 'The host did not answer about its small windows.');

/** The host fails with sentences: what it refused is told in the page's own words. */
async function settle(answer: Promise<CompanionPreferences> | undefined): Promise<ServiceResult<CompanionPreferences>> {
  // Without a bridge there is no promise, and awaiting undefined gives undefined, just as a caught
  // rejection does.
  const preferences = await answer?.catch(() => undefined);
  // The answer is spread last, so it wins over the defaults. The merge is shallow: an answer with
  // shortcuts replaces that whole object.
  return preferences ? { ok: true, data: { ...DEFAULT_COMPANION_PREFERENCES, ...preferences } } : unavailable;
}

export const readCompanionPreferences = () => settle(bridge()?.companion?.getPreferences());
export const writeCompanionPreferences = (changes: Partial<CompanionPreferences>) =>
  settle(bridge()?.companion?.setPreferences(changes));
