import { localizationService } from '#i18n/languages/localizationService.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { externalLinkService } from './externalLinkService.ts';

/** Opens an address in the person's browser and answers whether that worked. When it fails, they are told. */
export async function openOutside(url: string): Promise<boolean> {
  const { openExternalUrl, getUserFriendlyError } = externalLinkService;
  const result = await openExternalUrl(url);
  if (!result.ok && result.reason !== 'EXTERNAL_URL_CANCELLED') {
    pushToast(getUserFriendlyError(result.reason, localizationService.getLanguage()), 'error');
  }
  return result.ok;
}
