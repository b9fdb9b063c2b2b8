import { useSyncExternalStore } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { mediaQualityPreferences } from '../capture/mediaQualityPreferences.ts';

const targets = ['auto', '720p', '1080p', '1440p', '4k'] as const;
const contents = ['text', 'motion'] as const;

/** How the next screen is to look; the choice stays for the one after. */
export function ScreenQualityFields() {
  const { t } = useTranslation('voice');
  const { getScreen, setScreen, subscribe } = mediaQualityPreferences;
  const { preset, content, includeAudio } = useSyncExternalStore(subscribe, getScreen);
  return (
    <div className="voice-quality">
      <Field label={t('hdMedia.screenQuality')}>
        <Select
          options={targets.map(value => ({ value, label: t(`hdMedia.quality.${value}`) }))}
          // Older names mean sizes between these.
          value={targets.find(target => target === preset) ?? '1080p'}
          onChange={preset => setScreen({ preset })}
        />
      </Field>
      <Field label={t('hdMedia.content')}>
        <Select
          options={contents.map(value => ({ value, label: t(`hdMedia.${value}`) }))}
          value={content}
          onChange={content => setScreen({ content })}
        />
      </Field>
      <Checkbox
        label={t('hdMedia.shareSystemAudio')}
        checked={includeAudio}
        onChange={includeAudio => setScreen({ includeAudio })}
      />
    </div>
  );
}
