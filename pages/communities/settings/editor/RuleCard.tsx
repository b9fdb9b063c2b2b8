import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import type { DraftRule } from './settingsDraft.ts';

interface RuleCardProps {
  rule: DraftRule;
  disabled: boolean;
  canRemove: boolean;
  onChange(changes: Partial<DraftRule>): void;
  onRemove(): void;
}

export function RuleCard({ rule, disabled, canRemove, onChange, onRemove }: RuleCardProps) {
  const { t } = useTranslation('common');
  return (
    <li>
      <TextInput
        maxLength={120}
        disabled={disabled}
        autoFocus={rule.id.startsWith('draft-')}
        aria-label={t('communitySettings.ruleTitle')}
        placeholder={t('communitySettings.ruleTitle')}
        value={rule.title}
        onChange={title => onChange({ title })}
      />
      <IconButton
        icon="trash"
        label={t('communitySettings.removeRule')}
        disabled={disabled || !canRemove}
        onClick={onRemove}
      />
      <TextArea
        rows={3}
        maxLength={2_000}
        disabled={disabled}
        aria-label={t('communitySettings.ruleText')}
        placeholder={t('communitySettings.ruleTextPlaceholder')}
        value={rule.body}
        onChange={body => onChange({ body })}
      />
      <Checkbox
        label={t('communitySettings.required')}
        checked={rule.required}
        disabled={disabled}
        onChange={required => onChange({ required })}
      />
    </li>
  );
}
