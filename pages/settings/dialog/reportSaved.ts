import { loadSettingsTexts, translateSettings } from '#core/settings/settingsI18n.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

type Success =
  'toast.appearanceSaved' | 'toast.accessibilitySaved' | 'toast.notificationPrefSaved' | 'storage.resetDone';

/** Tells the person that a change of the settings document is kept, or that this device couldn't keep it. */
export async function reportSaved(success: Success): Promise<void> {
  const language = localizationService.getLanguage();
  // It may be the language that has just been chosen.
  await loadSettingsTexts(language);
  const isSaved = settingsService.getPersistenceStatus().local === 'saved';
  const key = isSaved ? success : 'persistence.localFailure';
  pushToast(translateSettings(key, language), isSaved ? 'success' : 'error');
}
