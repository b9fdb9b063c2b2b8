import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { firstRules, type PodcastCommunitySettings } from '../../records/communityTypeSettings.ts';
import { communityAdminCopy } from './communityAdminCopy.ts';
import { RulesField } from './RulesField.tsx';
import type { TypeDefaultsProps } from './TypeDefaultsGroup.tsx';

export function PodcastDefaults({ settings, disabled, onChange }: TypeDefaultsProps<PodcastCommunitySettings>) {
  const { t: tMessaging, locale } = useTranslation('messaging');
  const { t: tFeed } = useTranslation('feed');
  const copy = communityAdminCopy(locale);
  return (
    <>
      <Field label={copy.defaultPublisher} disabled={disabled}>
        <Select
          options={[
            { value: 'publisher', label: tFeed('discover.publisher') },
            { value: 'owner', label: tMessaging('role.owner') },
          ]}
          value={settings.defaultPublisherRole}
          onChange={defaultPublisherRole => onChange({ ...settings, defaultPublisherRole })}
        />
      </Field>
      <Checkbox
        label={copy.episodeComments}
        checked={settings.commentsEnabled}
        disabled={disabled}
        onChange={commentsEnabled => onChange({ ...settings, commentsEnabled })}
      />
      <Checkbox
        label={copy.episodeExplicit}
        checked={settings.explicitContentDefault}
        disabled={disabled}
        onChange={explicitContentDefault => onChange({ ...settings, explicitContentDefault })}
      />
      <RulesField
        label={copy.commentRules}
        value={settings.commentRules}
        first={firstRules.podcast}
        firstWords={copy.firstCommentRules}
        disabled={disabled}
        onChange={commentRules => onChange({ ...settings, commentRules })}
      />
    </>
  );
}
