import { type KeyboardEvent, useState } from 'react';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { formatShortcutLabel } from '#shell/keyboard/formatShortcutLabel.ts';
import { type ShortcutAction, type ShortcutUpdateResult, shortcutService } from '#shell/keyboard/shortcutService.ts';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';

type Status =
  'ready' | 'capture' | 'cancelled' | 'invalid' | 'saved' | 'restored' | 'conflict' | 'reserved' | 'storage';

const refusals = {
  INVALID: 'invalid',
  OS_RESERVED: 'reserved',
  CONFLICT: 'conflict',
  STORAGE_UNAVAILABLE: 'storage',
} as const;

export function KeyboardShortcutsPage() {
  const { t: tSettings } = useSettingsTranslation();
  const { t, locale } = useTranslation('common');
  const bindings = useStoreValue(shortcutService);
  const [recorded, setRecorded] = useState<ShortcutAction | null>(null);
  const [status, setStatus] = useState<Status>('ready');

  function settle(result: ShortcutUpdateResult, done: Status) {
    if (result.ok) setRecorded(null);
    setStatus(result.ok ? done : refusals[result.reason]);
  }

  function cancel() {
    setRecorded(null);
    setStatus('cancelled');
  }

  function record(action: ShortcutAction, event: KeyboardEvent) {
    event.preventDefault();
    event.stopPropagation();
    if (event.key === 'Escape') return cancel();
    const label = shortcutService.bindingFromKeyboardEvent(event.nativeEvent);
    if (label) settle(shortcutService.updateBinding(action, label), 'saved');
    else setStatus('invalid');
  }

  function describe(): string {
    if (status === 'storage') return tSettings('persistence.localFailure');
    if (status !== 'capture' || !recorded) return t(`desktop.shortcuts.${status === 'capture' ? 'ready' : status}`);
    return t('desktop.shortcuts.capture', { action: t(`desktop.shortcuts.${recorded}.name`) });
  }

  return (
    <>
      <section>
        <p>{t('desktop.shortcuts.intro')}</p>
        {bindings.map(({ action, label, configurable }) => {
          const names = { action: t(`desktop.shortcuts.${action}.name`), keys: formatShortcutLabel(locale, label) };
          return (
            <SettingRow
              key={action}
              label={names.action}
              hint={t(`desktop.shortcuts.${action}.description`)}
              control={
                <Button
                  kind={recorded === action ? 'soft' : 'default'}
                  disabled={!configurable}
                  aria-label={t(configurable ? 'desktop.shortcuts.editable' : 'desktop.shortcuts.fixed', names)}
                  onClick={() => {
                    setRecorded(action);
                    setStatus('capture');
                  }}
                  onKeyDown={recorded === action ? event => record(action, event) : undefined}
                  // Keys that are pressed elsewhere don't get here.
                  onBlur={recorded === action ? cancel : undefined}
                >
                  {recorded === action ? t('desktop.shortcuts.press') : names.keys}
                </Button>
              }
            />
          );
        })}
        <p role="status">{describe()}</p>
      </section>
      <Button onClick={() => settle(shortcutService.resetDefaults(), 'restored')}>
        {t('desktop.shortcuts.reset')}
      </Button>
    </>
  );
}
