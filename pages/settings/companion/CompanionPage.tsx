import type { CompanionPreferences } from '#contract/exchanges/companionExchanges.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { writePercent } from '#i18n/languages/writePercent.ts';
import { trayService } from '#shell/device/trayService.ts';
import { useDesktopBehavior } from '#shell/device/useDesktopBehavior.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Slider } from '#ui/choices/Slider.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { AcceleratorRow } from './AcceleratorRow.tsx';
import { readCompanionPreferences, writeCompanionPreferences } from './companionPreferences.ts';
import { GamingFields } from './GamingFields.tsx';

const switches = [
  ['alwaysOnTop', 'alwaysOnTop'],
  ['closeToTray', 'closeToTray'],
  ['showNotifications', 'notifications'],
  ['smartCollapse', 'smartCollapse'],
  ['dockAutoHide', 'dockAutoHide'],
  ['compactDensity', 'compactDensity'],
] as const;
const keys = [
  ['toggleMode', 'open'],
  ['quickReply', 'quickReply'],
  ['muteToggle', 'muteMic'],
] as const;

/** How the small windows behave. The host stores it and has the last word. */
export function CompanionPage() {
  const { t, locale } = useSettingsTranslation();
  const preferences = useLoaded('companion', readCompanionPreferences);
  const { behavior } = useDesktopBehavior();

  async function updateCompanionPreferences(changes: Partial<CompanionPreferences>) {
    preferences.update(last => ({ ...last, ...changes }));
    const answer = await writeCompanionPreferences(changes);
    if (!answer.ok) {
      // Something else may have been stored meanwhile.
      preferences.reload();
      return void pushToast(t('toast.companionSaveFailed'), 'error');
    }
    preferences.update(() => answer.data);
    const isTaken =
      !('closeToTray' in changes) || (await trayService.setCloseToTrayEnabled(answer.data.closeToTray)).ok;
    if (isTaken) pushToast(t('toast.companionSaved'), 'success');
    else pushToast(t('toast.companionSaveFailed'), 'error');
  }

  /** The same choice stands among those about starting and closing, and in the first setup. */
  const staysInTray = behavior.isKnown ? { closeToTray: behavior.closeBehavior === 'tray' } : {};
  return (
    <WhenLoaded loaded={preferences} skeleton={<Skeleton rows={8} />}>
      {chosen => (
        <>
          <section id="settings-companion">
            <SettingRow
              label={t('companion.openAs')}
              hint={t('companion.startupHint')}
              control={
                <Segmented
                  label={t('companion.startup.aria')}
                  value={chosen.startupMode}
                  options={[
                    { value: 'main', label: t('companion.modeMain') },
                    { value: 'companion', label: t('companion.modeCompanion') },
                  ]}
                  onChange={startupMode => void updateCompanionPreferences({ startupMode })}
                />
              }
            />
            {switches.map(([name, text]) => (
              <Switch
                key={name}
                label={t(`companion.${text}.label`)}
                hint={t(`companion.${text}.hint`)}
                checked={{ ...chosen, ...staysInTray }[name]}
                onChange={isOn => void updateCompanionPreferences({ [name]: isOn })}
              />
            ))}
          </section>
          <GamingFields chosen={chosen} onChange={changes => void updateCompanionPreferences(changes)} />
          <section>
            <h3>{t('companion.appearance.title')}</h3>
            <SettingRow
              label={t('companion.theme')}
              control={
                <Segmented
                  label={t('companion.theme.aria')}
                  value={chosen.theme}
                  options={(['light', 'dark', 'system'] as const).map(value => ({ value, label: t(`theme.${value}`) }))}
                  onChange={theme => void updateCompanionPreferences({ theme })}
                />
              }
            />
            <SettingRow
              label={t('companion.windowOpacity')}
              hint={writePercent(chosen.windowOpacity, locale)}
              control={
                <Slider
                  aria-label={t('companion.windowOpacity.aria')}
                  min={85}
                  // The host takes 92 percent for nobody's choice and answers 100.
                  step={5}
                  value={Math.round(chosen.windowOpacity * 100)}
                  onChange={percent => preferences.update(last => ({ ...last, windowOpacity: percent / 100 }))}
                  onCommit={percent => void updateCompanionPreferences({ windowOpacity: percent / 100 })}
                />
              }
            />
            <SettingRow
              label={t('companion.dockEdge')}
              control={
                <Segmented
                  label={t('companion.dockEdge.aria')}
                  value={chosen.dockEdge}
                  options={(['left', 'right', 'top', 'bottom'] as const).map(value => ({
                    value,
                    label: t(`companion.edge.${value}`),
                  }))}
                  onChange={dockEdge => void updateCompanionPreferences({ dockEdge })}
                />
              }
            />
          </section>
          <section aria-label={t('companion.shortcuts.aria')}>
            <h3>{t('companion.shortcuts.title')}</h3>
            {keys.map(([name, text]) => (
              <AcceleratorRow
                key={name}
                label={t(`companion.shortcut.${text}`)}
                hint={t(`companion.shortcut.${text}Hint`)}
                value={chosen.shortcuts[name]}
                // The host takes all of them together.
                onChange={accelerator =>
                  void updateCompanionPreferences({ shortcuts: { ...chosen.shortcuts, [name]: accelerator } })
                }
              />
            ))}
          </section>
        </>
      )}
    </WhenLoaded>
  );
}
