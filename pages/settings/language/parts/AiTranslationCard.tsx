import { translationCopy } from '#chat/translation/translationCopy.ts';
import type { TranslationSettings } from '#core/settings/settingsDocument.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { listUiLanguages } from '#i18n/languages/uiLanguages.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';

const areas = [
  ['dm', 'directMessages'],
  ['feed', 'feed'],
  ['communities', 'communities'],
  ['live', 'liveCaptions'],
] as const;

/** For those who come from something that they would like to read. */
const bringIntoView = (section: HTMLElement | null) => section?.scrollIntoView({ block: 'start' });

/** Whether and where other people's words are translated. */
export function AiTranslationCard() {
  const locale = useLocale();
  const settings = useStoreValue(settingsService, ({ translationSettings }) => translationSettings);
  const isSought = useShellValue(
    shell => shell.overlays,
    ({ settingsFocus }) => settingsFocus === 'ai-translation',
  );
  const say = (key: Parameters<typeof translationCopy>[0]) => translationCopy(key, locale);
  const change = (changes: Partial<TranslationSettings>) => void settingsService.updateTranslationSettings(changes);
  return (
    <section id="settings-ai-translation" ref={isSought ? bringIntoView : undefined} aria-label={say('title')}>
      <h3>{say('title')}</h3>
      <p>{say('description')}</p>
      <Switch
        label={say('enable')}
        hint={say('enableHint')}
        checked={settings.enabled}
        onChange={enabled => change({ enabled })}
      />
      <p>{say('privacyNotice')}</p>
      <SettingRow
        label={say('targetLabel')}
        control={
          <Select
            aria-label={say('targetLabel')}
            disabled={!settings.enabled}
            value={settings.targetLanguage}
            options={[
              { value: 'app', label: say('appLanguage') },
              ...listUiLanguages().map(({ code, bcp47, nativeLabel }) => ({
                value: code,
                label: nativeLabel,
                lang: bcp47,
              })),
            ]}
            onChange={targetLanguage => change({ targetLanguage })}
          />
        }
      />
      {areas.map(([id, area]) => (
        <Switch
          key={area}
          id={`ai-translation-${id}`}
          label={say(area)}
          hint={area === 'liveCaptions' ? say('liveHint') : undefined}
          disabled={!settings.enabled}
          checked={settings[area]}
          onChange={isOn => change({ [area]: isOn })}
        />
      ))}
      <p>{say('fallbackHint')}</p>
    </section>
  );
}
