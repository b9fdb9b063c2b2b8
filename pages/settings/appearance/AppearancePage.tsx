import { bridge } from '#core/bridge/bridge.ts';
import { appearanceControls } from '#core/settings/appearanceControls.ts';
import {
  type AccessibilitySettings,
  type AppearanceSettings,
  INTERFACE_SCALES,
  TEXT_SIZES,
  type ThemeMode,
} from '#core/settings/settingsDocument.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { writePercent } from '#i18n/languages/writePercent.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { ThemePicture } from '#ui/choices/ThemePicture.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { reportSaved } from '../dialog/reportSaved.ts';

const themes: readonly ThemeMode[] = ['light', 'dark', 'system'];

export function AppearancePage() {
  const { t, locale } = useSettingsTranslation();
  const { t: tSetup } = useTranslation('firstLaunch');
  const { appearanceSettings: appearance, accessibilitySettings: accessibility } = useStoreValue(settingsService);

  function updateAppearance(changes: Partial<AppearanceSettings>) {
    appearanceControls.setAppearance(changes);
    void reportSaved('toast.appearanceSaved');
  }
  function updateAccessibility(changes: Partial<AccessibilitySettings>) {
    appearanceControls.setAccessibility(changes);
    void reportSaved('toast.accessibilitySaved');
  }
  const answer = (isDone: boolean) =>
    isDone ? void reportSaved('toast.accessibilitySaved') : void pushToast(t('error.ipcUnavailable'), 'error');

  return (
    <>
      <section className="appearance-theme-panel">
        <h3>{t('appearance.title')}</h3>
        <ChoiceCards
          className="theme-grid"
          marks={(_, isChosen) => ({ className: `theme-card ${isChosen ? 'selected' : ''}` })}
          label={t('appearance.title')}
          value={appearance.themeMode}
          options={themes.map(value => ({ value, label: t(`theme.${value}`), hint: t(`theme.${value}Hint`) }))}
          picture={({ value }) => <ThemePicture mode={value} />}
          onChange={themeMode => updateAppearance({ themeMode })}
        />
      </section>
      <section>
        <SettingRow
          label={t('appearance.density')}
          hint={t('appearance.densityHint')}
          control={
            <Segmented
              label={t('appearance.density')}
              value={appearance.density}
              options={(['comfortable', 'compact'] as const).map(value => ({
                value,
                label: tSetup(`appearance.${value}`),
              }))}
              onChange={density => updateAppearance({ density })}
            />
          }
        />
        <SettingRow
          label={tSetup('appearance.textSizeLegend')}
          control={
            <Segmented
              label={tSetup('appearance.textSizeLegend')}
              value={accessibility.textSize}
              options={TEXT_SIZES.map(value => ({ value, label: tSetup(`appearance.textSize.${value}`) }))}
              onChange={textSize => updateAccessibility({ textSize })}
            />
          }
        />
        {bridge()?.appearance && (
          <SettingRow
            label={tSetup('appearance.interfaceScaleLegend')}
            control={
              <Segmented
                label={tSetup('appearance.interfaceScaleLegend')}
                value={String(accessibility.interfaceScale)}
                options={INTERFACE_SCALES.map(scale => ({
                  value: String(scale),
                  label: writePercent(scale, locale),
                }))}
                onChange={async value => {
                  const scale = INTERFACE_SCALES.find(one => String(one) === value)!;
                  answer(await appearanceControls.setInterfaceScale(scale));
                }}
              />
            }
          />
        )}
      </section>
      <section id="settings-accessibility" aria-label={t('accessibility.aria')}>
        <h3>{t('accessibility.title')}</h3>
        <Switch
          label={tSetup('appearance.reduceMotion')}
          hint={tSetup('appearance.reduceMotionHint')}
          checked={accessibility.reducedMotion}
          onChange={reducedMotion => updateAccessibility({ reducedMotion })}
        />
        <Switch
          label={tSetup('appearance.enhancedContrast')}
          hint={tSetup('appearance.enhancedContrastHint')}
          checked={accessibility.highContrast}
          onChange={highContrast => updateAccessibility({ highContrast })}
        />
        <Switch
          label={tSetup('appearance.strongFocus')}
          hint={tSetup('appearance.strongFocusHint')}
          checked={accessibility.focusRingStrong}
          onChange={focusRingStrong => updateAccessibility({ focusRingStrong })}
        />
      </section>
      <Button onClick={async () => answer(await appearanceControls.reset())}>{tSetup('appearance.reset')}</Button>
    </>
  );
}
