import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { Shell } from '../kernel/shell.ts';
import { externalLinkService } from '../links/externalLinkService.ts';
import { panelAccess } from './navigationServices.ts';

/* Entries that only some people have. */

/** Owners manage their business here; others apply for one on the web site. */
export async function openBusinessEntry({ navigation }: Shell, mode: 'manage' | 'create'): Promise<void> {
  if (mode === 'manage') {
    await navigation.open('businessOwner');
    return;
  }
  const opened = await externalLinkService.openExternalUrl(`${serviceWebOrigin}/business/apply`);
  if (opened.ok) return;
  pushToast(externalLinkService.getUserFriendlyError(opened.reason, localizationService.getLanguage()), 'error');
}

/** Answers whether the person may see it and got there. */
export async function openPanel({ navigation, use }: Shell, panel: 'rootPanel' | 'adminPanel'): Promise<boolean> {
  return use(panelAccess).getSnapshot()[panel] && navigation.open(panel);
}
