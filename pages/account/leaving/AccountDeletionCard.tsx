import { useEffect } from 'react';
import { useOffered } from '#core/flags/useOffered.ts';
import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { accountDeletionService } from './accountDeletionService.ts';

const loadDialog = async () => (await import('./DeleteAccountDialog.tsx')).DeleteAccountDialog;

/** The way out, and back as long as there is one. */
export function AccountDeletionCard() {
  const { t } = useSettingsTranslation();
  const texts = useUiTexts();
  const shell = useShell();
  const service = shell.use(accountDeletionService);
  const isOffered = useOffered('ACCOUNT_30_DAY_DELETION_ENABLED');
  const reading = useLoaded(shell.userId, service.readAccountCenter);
  const known = useStoreValue(service);
  const isUnconfirmed = known?.status === 'email_pending';
  const isPending = isUnconfirmed || known?.status === 'pending_deletion';

  // The link in the mail opens in the browser.
  const { reload } = reading;
  useFailure(reading);
  useEffect(() => {
    if (!isUnconfirmed) return;
    window.addEventListener('focus', reload);
    return () => window.removeEventListener('focus', reload);
  }, [isUnconfirmed, reload]);

  // Whoever has asked for it can take it back in any case.
  if (!isOffered && !isPending) return null;

  async function keepAccount() {
    const answer = await service.cancelDeletion();
    if (answer.ok) pushToast(t('toast.deletionCanceled'), 'success');
    else {
      pushFailure(answer.error);
      reload();
    }
  }

  function explain({ scheduledFor }: NonNullable<typeof known>): string {
    if (isUnconfirmed) return t('deletion.mailSent');
    if (!isPending || !scheduledFor) return t('deletion.hint');
    return t('deletion.date', { date: dateTimeService.formatEventDay(scheduledFor) });
  }
  return (
    <section id="settings-account-deletion">
      <h3>{t('privacy.accountDeletion')}</h3>
      {'error' in reading && (
        <Notice tone="warning" icon="warning" action={{ label: texts.retry, onSelect: reading.reload }}>
          {t('deletion.unchecked')}
        </Notice>
      )}
      {known && (
        <SettingRow
          label={t(
            isUnconfirmed ? 'deletion.asked' : isPending ? 'privacy.deletionPending' : 'privacy.noDeletionRequest',
          )}
          hint={explain(known)}
          control={
            isPending ? (
              <Button onClick={() => keepAccount()}>{t('deletion.keep')}</Button>
            ) : (
              <Button tone="danger" onClick={() => shell.dialogs.open(loadDialog, { onRefused: reload })}>
                {t('account.delete')}
              </Button>
            )
          }
        />
      )}
    </section>
  );
}
