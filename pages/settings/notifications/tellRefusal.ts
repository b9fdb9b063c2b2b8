import { loadSettingsTexts, translateSettings } from '#core/settings/settingsI18n.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

/** Says that an older choice about mentions holds than the person has made. */
export async function tellRefusal(): Promise<void> {
  const language = localizationService.getLanguage();
  await loadSettingsTexts(language);
  const subject = translateSettings('mentions.settings.title', language);
  pushToast(translateSettings('persistence.accountRefusal', language), 'error', subject);
}
