import { useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { RuleCard } from './RuleCard.tsx';
import { SettingsGroup } from './SettingsGroup.tsx';
import type { DraftRule, SettingsGroupProps } from './settingsDraft.ts';

interface RulesGroupProps extends SettingsGroupProps {
  hasFailed: boolean;
  onRetry(): void;
}

const mostRules = 10;

/** What the community asks of its members. */
export function RulesGroup({ draft, disabled, onChange, hasFailed, onRetry }: RulesGroupProps) {
  const { t } = useTranslation('common');
  const list = useRef<HTMLOListElement>(null);
  const { rules } = draft;

  function add(known: readonly DraftRule[]) {
    const rule = { id: `draft-${crypto.randomUUID()}`, title: '', body: '', required: true };
    onChange({ rules: [...known, rule] });
  }
  return (
    <SettingsGroup part="rules" title={t('communitySettings.rules')} hint={t('communitySettings.rulesDescription')}>
      <Checkbox
        label={t('communitySettings.requireRules')}
        hint={t('communitySettings.requireRulesDescription')}
        checked={draft.rulesEnabled}
        disabled={disabled}
        onChange={rulesEnabled => onChange({ rulesEnabled })}
      />
      {hasFailed && !rules && (
        <Notice tone="danger" icon="warning" action={{ label: t('action.retry'), onSelect: onRetry }}>
          {t('socialError.temporary')}
        </Notice>
      )}
      {rules && (
        <>
          <ol ref={list} className="communities-rule-cards">
            {rules.map((rule, place) => (
              <RuleCard
                key={rule.id}
                rule={rule}
                disabled={disabled}
                canRemove={rules.length > 1 || !(rule.title || rule.body)}
                onChange={changes => onChange({ rules: rules.with(place, { ...rule, ...changes }) })}
                onRemove={() => {
                  onChange({ rules: rules.filter(other => other !== rule) });
                  const next = list.current?.children[place + 1] ?? list.current?.children[place - 1];
                  next?.querySelector('input')?.focus();
                }}
              />
            ))}
          </ol>
          <Button icon="plus" disabled={disabled || rules.length >= mostRules} onClick={() => add(rules)}>
            {t('communitySettings.addRule')}
          </Button>
          {draft.rulesEnabled && rules.length > 0 && (
            <Field
              label={t('communitySettings.rulesVersion')}
              hint={t('communitySettings.rulesVersionHint')}
              disabled={disabled}
            >
              <TextInput
                className="communities-settings-short"
                maxLength={32}
                value={draft.rulesVersion}
                onChange={rulesVersion => onChange({ rulesVersion })}
              />
            </Field>
          )}
        </>
      )}
    </SettingsGroup>
  );
}
