import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { podcastText } from '../parts/podcastText.ts';
import { longestEpisodeDescription, longestEpisodeTitle } from '../podcastPublisherService.ts';
import type { EpisodeDraft } from './episodeDraft.ts';

interface DetailFieldsProps {
  podcast: Podcast;
  draft: EpisodeDraft;
  onChange(changes: Partial<EpisodeDraft>): void;
}

const none = 'none';

export function DetailFields({ podcast: { library }, draft, onChange }: DetailFieldsProps) {
  const { t } = podcastText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const series = library.state === 'there' ? library.data.series : [];
  return (
    <div className="audio-editor-fields">
      <Field label={t('editor.title')} required>
        <TextInput
          size="l"
          maxLength={longestEpisodeTitle}
          value={draft.title}
          onChange={title => onChange({ title })}
        />
      </Field>
      <Field label={tCommon('communitySettings.description')} hint={t('editor.descriptionHint')}>
        <TextArea
          rows={6}
          maxLength={longestEpisodeDescription}
          value={draft.description}
          onChange={description => onChange({ description })}
        />
      </Field>
      {series.length > 0 && (
        <Field label={t('editor.series')}>
          <Select
            options={[
              { value: none, label: t('editor.noSeries') },
              ...series.map(({ id, title }) => ({ value: id, label: title })),
            ]}
            // Its series may be gone.
            value={series.find(({ id }) => id === draft.seriesId)?.id ?? none}
            onChange={chosen => onChange({ seriesId: chosen === none ? null : chosen })}
          />
        </Field>
      )}
      <Field label={t('editor.tags')} hint={t('editor.tagsHint')}>
        <TextInput value={draft.tags} onChange={tags => onChange({ tags })} />
      </Field>
      <Checkbox
        label={t('editor.explicit')}
        hint={t('editor.explicitHint')}
        checked={draft.isExplicit}
        onChange={isExplicit => onChange({ isExplicit })}
      />
    </div>
  );
}
