import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { loadSettingsTexts, translateSettings } from '#core/settings/settingsI18n.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { accountDeletionService } from './accountDeletionService.ts';

/**
 * Whoever comes back may have forgotten that their account is going to be deleted. Somebody else may have asked for it on
 * another computer: that is told once also where nobody had to sign in.
 */
export async function tellOfDeletion(shell: Shell, isBack: boolean): Promise<void> {
  const service = shell.use(accountDeletionService);
  const isTold = !isBack && service.getSnapshot()?.status === 'pending_deletion';
  const answer = await service.refreshStatus();
  if (isTold || !answer.ok || answer.data.status !== 'pending_deletion' || !answer.data.scheduledFor) return;
  const date = dateTimeService.formatEventDay(answer.data.scheduledFor);
  const language = localizationService.getLanguage();
  await loadSettingsTexts(language);
  if (shell.hasEnded) return;
  pushToast(
    translateSettings('privacy.deletionPending', language),
    'info',
    translateSettings('deletion.date', language, { date }),
    {
      label: translateSettings('nav.section.account', language),
      onSelect: () => shell.overlays.openSettings('Account'),
    },
  );
}
