import { useEffect } from 'react';
import { serverClock } from '#core/backend/serverClock.ts';
import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { type PublicHandleState, publicHandles } from './publicHandles.ts';

const loadDialog = async () => (await import('./PublicHandleChooserDialog.tsx')).PublicHandleChooserDialog;

/** The own username: where it leads, and when it can be another one. */
export function PublicHandleSettingsCard({ displayName }: { displayName: string }) {
  const { t } = useTranslation('common');
  const shell = useShell();
  const handles = shell.use(publicHandles);
  const own = useLoaded(handles ? shell.userId : undefined, () => handles!.getMine());
  const { reload, update } = own;
  useEffect(() => {
    window.addEventListener('zuvan:public-handle-changed', reload);
    return () => window.removeEventListener('zuvan:public-handle-changed', reload);
  }, [reload]);
  if (!handles || (own.state === 'failed' && own.error.code === 'NOT_OFFERED')) return null;

  const choose = (current: string | null) =>
    shell.dialogs.open(loadDialog, { handles, displayName, current, onTaken: next => update(() => next) });
  return (
    <section id="settings-account-handle">
      <h3>{t('handleUi.settingsTitle')}</h3>
      <WhenLoaded loaded={own}>
        {({ handle, changeAllowed, ...limits }) => {
          const link = handle && buildPublicUrl({ kind: 'profile', handle });
          return (
            <>
              <SettingRow
                label={handle ? `@${handle}` : t('handleUi.choose')}
                hint={link ? link.replace('https://', '') : t('handleUi.policyNote')}
                control={
                  <>
                    {link && (
                      <Button icon="link" onClick={() => void copyWithNotice(link, t('action.copied'))}>
                        {t('handleUi.copyLink')}
                      </Button>
                    )}
                    <Button disabled={!!handle && !changeAllowed} onClick={() => choose(handle)}>
                      {t(handle ? 'handleUi.change' : 'handleUi.choose')}
                    </Button>
                  </>
                }
              />
              {handle && <HandleLimits {...limits} isOpen={changeAllowed} />}
            </>
          );
        }}
      </WhenLoaded>
    </section>
  );
}

type Limits = Omit<PublicHandleState, 'handle' | 'changeAllowed'> & { isOpen: boolean };

function HandleLimits({ isOpen, nextAllowedAt, renamesRemaining, oldHandle, oldReservedUntil }: Limits) {
  const { t } = useTranslation('common');
  const next = isOpen
    ? dateTimeService.formatRelativeTime(new Date(serverClock.now()))
    : nextAllowedAt && dateTimeService.formatEventDay(nextAllowedAt);
  return (
    <>
      {next && <p>{t('handleUi.nextChange', { date: next, count: renamesRemaining })}</p>}
      {isOpen && <p>{t('handleUi.policyNote')}</p>}
      {oldHandle && oldReservedUntil && (
        <p>{t('handleUi.oldReserved', { old: oldHandle, date: dateTimeService.formatEventDay(oldReservedUntil) })}</p>
      )}
    </>
  );
}
