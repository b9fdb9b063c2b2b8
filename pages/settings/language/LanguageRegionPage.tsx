import type { AppearanceSettings } from '#core/settings/settingsDocument.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { reportSaved } from '../dialog/reportSaved.ts';
import { AiTranslationCard } from './parts/AiTranslationCard.tsx';
import { FormatPreview } from './parts/FormatPreview.tsx';
import { LanguageList } from './parts/LanguageList.tsx';

export function LanguageRegionPage() {
  const { t } = useSettingsTranslation();
  const { language, languageMode, timeFormat } = useStoreValue(
    settingsService,
    ({ appearanceSettings }) => appearanceSettings,
  );

  function change(changes: Partial<AppearanceSettings>) {
    settingsService.updateAppearanceSettings(changes);
    void reportSaved('toast.appearanceSaved');
  }
  return (
    <>
      <section>
        <h3>{t('language.appLanguage')}</h3>
        <p>{t('language.appLanguageHint')}</p>
        <Switch
          label={t('language.useSystem')}
          hint={t('language.useSystemHint')}
          checked={languageMode === 'system'}
          onChange={isOn => change(isOn ? { languageMode: 'system' } : { languageMode: 'manual', language })}
        />
        <LanguageList value={language} onChange={language => change({ language, languageMode: 'manual' })} />
      </section>
      <section>
        <SettingRow
          label={t('language.clock')}
          hint={t('language.clockHint')}
          control={
            <Segmented<typeof timeFormat>
              label={t('language.clock')}
              value={timeFormat}
              options={[
                { value: 'system', label: t('language.clockAutomatic') },
                { value: '12h', label: '2:05 PM' },
                { value: '24h', label: '14:05' },
              ]}
              onChange={chosen => change({ timeFormat: chosen })}
            />
          }
        />
      </section>
      <FormatPreview language={language} />
      <AiTranslationCard />
    </>
  );
}
