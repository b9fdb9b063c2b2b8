import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { externalLinkService } from './externalLinkService.ts';

/** Opens an address in the person's browser, and says so when that fails. */
export async function openOutside(url: string, locale: UiLanguageCode): Promise<void> {
  const { openExternalUrl, getUserFriendlyError } = externalLinkService;
  const result = await openExternalUrl(url);
  if (!result.ok && result.reason !== 'EXTERNAL_URL_CANCELLED') {
    pushToast(getUserFriendlyError(result.reason, locale), 'error');
  }
}
