import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { ImageRow } from '../../branding/ImageRow.tsx';
import { longestEventTexts } from '../../events/eventInput.ts';
import type { EventStepProps } from './eventDraft.ts';

const types = [
  'general',
  'workshop',
  'conference',
  'tournament',
  'livestream',
  'video',
  'physical',
  'invite_only',
  'community_event',
  'meeting',
  'social',
] as const;

export function BasicsStep({ draft, onChange }: EventStepProps) {
  const { t } = useTranslation('events');
  return (
    <>
      <Field label={t('field.title')} required>
        <TextInput
          value={draft.title}
          onChange={title => onChange({ title })}
          maxLength={longestEventTexts.title}
          required
        />
      </Field>
      <Field label={t('field.shortDescription')}>
        <TextArea
          value={draft.shortDescription}
          onChange={shortDescription => onChange({ shortDescription })}
          maxLength={longestEventTexts.shortDescription}
          rows={2}
        />
      </Field>
      <Field label={t('field.type')}>
        <Select
          value={draft.type}
          onChange={type => onChange({ type })}
          options={[...new Set([...types, draft.type])].map(value => ({ value, label: t(`type.${value}`) }))}
        />
      </Field>
    </>
  );
}

export function DetailsStep({ draft, onChange }: EventStepProps) {
  const { t } = useTranslation('events');
  return (
    <>
      <Field label={t('field.description')}>
        <TextArea
          value={draft.description}
          onChange={description => onChange({ description })}
          maxLength={longestEventTexts.description}
          rows={5}
        />
      </Field>
      <Field label={t('field.rules')}>
        <TextArea value={draft.rules} onChange={rules => onChange({ rules })} maxLength={2_000} rows={3} />
      </Field>
      <Field label={t('field.language')}>
        <TextInput value={draft.language} onChange={language => onChange({ language })} maxLength={60} />
      </Field>
    </>
  );
}

export function CoverStep({ draft, onChange }: EventStepProps) {
  const { t } = useTranslation('events');
  return (
    <ImageRow
      label={t('wizard.step.cover')}
      hint={t('cover.hint')}
      verb={t(draft.cover ? 'cover.replace' : 'cover.choose')}
      image={draft.cover}
      onChoose={cover => onChange({ cover: cover ?? null })}
    />
  );
}
