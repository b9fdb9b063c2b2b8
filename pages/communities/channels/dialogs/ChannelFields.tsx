import { useOffered } from '#core/flags/useOffered.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import type { Option } from '#ui/choices/option.ts';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { type ChannelType, normalizeChannelName } from '../../records/channelRecord.ts';
import { channelIcons } from '../channelIcons.ts';
import './ChannelFields.css';

export interface ChannelBasics {
  readonly name: string;
  readonly type: ChannelType;
  readonly categoryId: string | null;
}

interface ChannelFieldsProps {
  value: ChannelBasics;
  beginsAtName: boolean;
  /** Shows all types with their purposes at once, for people who don't know them yet. */
  isNew: boolean;
  categories: readonly Option<string>[];
  onChange(value: ChannelBasics): void;
}

/** Stands for no category: an option can't be nothing. */
export const noCategory = '';

/** What a channel is called, what it is for and where it stands. Its name shows as it will be stored. */
export function ChannelFields({ value, beginsAtName, isNew, categories, onChange }: ChannelFieldsProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const { t: tEvents } = useTranslation('events');
  const isWithheld: Partial<Record<ChannelType, boolean>> = {
    forum: !useOffered('enableForumChannels'),
    announcement: !useOffered('enableAnnouncementChannels'),
  };
  const types: readonly Option<ChannelType>[] = [
    { value: 'text', label: t('channel.typeText'), hint: t('channel.purpose.text'), icon: channelIcons.text },
    { value: 'voice', label: t('channel.typeVoice'), hint: t('channel.purpose.voice'), icon: channelIcons.voice },
    { value: 'forum', label: t('channel.typeForum'), hint: t('channel.purpose.forum'), icon: channelIcons.forum },
    {
      value: 'announcement',
      label: t('channel.typeAnnouncement'),
      hint: t('channel.purpose.announcement'),
      icon: channelIcons.announcement,
    },
  ];
  const typeChoice = {
    options: types.filter(type => type.value === value.type || !isWithheld[type.value]),
    value: value.type,
    onChange: (type: ChannelType) => onChange({ ...value, type }),
  };
  const category = (
    <Field label={tCommon('communitySettings.category')}>
      <Select
        options={categories}
        value={value.categoryId ?? noCategory}
        onChange={categoryId => onChange({ ...value, categoryId: categoryId || null })}
      />
    </Field>
  );
  const storedName = normalizeChannelName(value.name);
  return (
    <>
      <Field
        label={t('channel.name')}
        hint={t('channel.edit.slug', { name: storedName || t('channel.slugExample') })}
        error={value.name.trim() && !storedName && t('channel.create.nameRequired')}
      >
        <TextInput
          data-dialog-initial-focus={beginsAtName || undefined}
          maxLength={80}
          placeholder={t('channel.create.namePlaceholder')}
          value={value.name}
          onChange={name => onChange({ ...value, name })}
        />
      </Field>
      {isNew ? (
        <>
          <ChoiceCards label={t('channel.type')} {...typeChoice} />
          {category}
        </>
      ) : (
        <div className="communities-channel-place">
          <Field label={tEvents('field.type')}>
            <Select {...typeChoice} />
          </Field>
          {category}
        </div>
      )}
    </>
  );
}
