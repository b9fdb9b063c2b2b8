import { type SettingsTextKey, translateSettings } from '#core/settings/settingsI18n.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

type PlainKey = Extract<SettingsTextKey, `toast.${string}`>;

/** Tells the person that a change of the settings document is kept, or that this device couldn't keep it. */
export function reportSaved(key: PlainKey): void {
  const language = localizationService.getLanguage();
  const isSaved = settingsService.getPersistenceStatus().local === 'saved';
  if (isSaved) pushToast(translateSettings(key as 'toast.appearanceSaved', language), 'success');
  else pushToast(translateSettings('persistence.localFailure', language), 'error');
}
