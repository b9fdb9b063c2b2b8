import { useState } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { appearanceControls } from '#core/settings/appearanceControls.ts';
import { INTERFACE_SCALES, TEXT_SIZES, type ThemeMode } from '#core/settings/settingsDocument.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { writePercent } from '#i18n/languages/writePercent.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { ThemePicture } from '#ui/choices/ThemePicture.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import './FirstLaunchAppearanceStudio.css';

const themes: readonly ThemeMode[] = ['system', 'light', 'dark'];
const densities = ['comfortable', 'compact'] as const;
const percents = { 0.9: 90, 1: 100, 1.1: 110, 1.25: 125 } as const;
const aids = [
  ['reducedMotion', 'reduceMotion'],
  ['highContrast', 'enhancedContrast'],
  ['focusRingStrong', 'strongFocus'],
] as const;

/** Everything shows at once, here and in the picture beside it. */
export function FirstLaunchAppearanceStudio() {
  const { t, locale } = useTranslation('firstLaunch');
  const { appearanceSettings: appearance, accessibilitySettings: accessibility } = useStoreValue(settingsService);
  const [isRefused, setRefused] = useState(false);
  const { setTheme, setAppearance, setAccessibility, setInterfaceScale, reset } = appearanceControls;

  const scaleHint = t(`appearance.interfaceScale.${percents[accessibility.interfaceScale]}Hint`);

  async function attempt(change: () => Promise<boolean>) {
    setRefused(false);
    setRefused(!(await change()));
  }
  return (
    <>
      <ChoiceCards
        label={t('appearance.themeGroupLabel')}
        value={appearance.themeMode}
        onChange={setTheme}
        picture={({ value }) => <ThemePicture mode={value} />}
        options={themes.map(value => ({
          value,
          label: t(`theme.${value}`),
          hint: t(value === 'system' ? 'appearance.followSystem' : `theme.${value}Hint`),
        }))}
      />
      <section>
        <GroupHeading hint={t(`appearance.textSize.${accessibility.textSize}Hint`)}>
          {t('appearance.textSizeLegend')}
        </GroupHeading>
        <ChoiceCards
          className="account-look-sizes"
          label={t('appearance.textSizeLegend')}
          value={accessibility.textSize}
          onChange={textSize => setAccessibility({ textSize })}
          picture={({ value }) => <i data-size={value}>Aa</i>}
          options={TEXT_SIZES.map(value => ({ value, label: t(`appearance.textSize.${value}`) }))}
        />
      </section>
      <div className="account-look-pair">
        <section>
          <GroupHeading hint={t(`appearance.${appearance.density}Hint`)}>{t('appearance.densityLegend')}</GroupHeading>
          <Segmented
            fill
            label={t('appearance.densityLegend')}
            value={appearance.density}
            onChange={density => setAppearance({ density })}
            options={densities.map(value => ({ value, label: t(`appearance.${value}`) }))}
          />
        </section>
        {bridge()?.appearance && (
          <section>
            <GroupHeading hint={scaleHint}>{t('appearance.interfaceScaleLegend')}</GroupHeading>
            <Segmented
              fill
              label={t('appearance.interfaceScaleLegend')}
              value={String(accessibility.interfaceScale)}
              onChange={value => attempt(() => setInterfaceScale(INTERFACE_SCALES.find(one => String(one) === value)!))}
              options={INTERFACE_SCALES.map(scale => ({
                value: String(scale),
                label: writePercent(scale, locale),
              }))}
            />
          </section>
        )}
      </div>
      <section className="account-setup-switches">
        <GroupHeading>{t('appearance.accessibilityLegend')}</GroupHeading>
        {aids.map(([field, texts]) => (
          <Switch
            key={field}
            label={t(`appearance.${texts}`)}
            hint={t(`appearance.${texts}Hint`)}
            checked={accessibility[field]}
            onChange={isOn => setAccessibility({ [field]: isOn })}
          />
        ))}
      </section>
      <Button className="account-look-reset" kind="quiet" size="s" icon="refresh" onClick={() => attempt(reset)}>
        {t('appearance.reset')}
      </Button>
      <p role="status" className="account-setup-fault">
        {isRefused && t('appearance.scaleApplyFailed')}
      </p>
    </>
  );
}
