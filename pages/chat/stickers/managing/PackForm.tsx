import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { ExpressionForm } from '../../expressions/ExpressionPanel.tsx';

interface PackFormProps {
  canManage: boolean;
  /** Answers whether the pack was made. */
  onCreate: (name: string, description: string) => Promise<boolean>;
}

export function PackForm({ canManage, onCreate }: PackFormProps) {
  const { t } = useTranslation('community');
  const { t: common } = useTranslation('common');
  const [name, setName] = useState('');
  const [description, setDescription] = useState('');
  const [isCreating, setCreating] = useState(false);

  async function create() {
    setCreating(true);
    if (await onCreate(name, description)) {
      setName('');
      setDescription('');
    }
    setCreating(false);
  }

  return (
    <ExpressionForm
      title={t('stickers.createTitle')}
      hint={t('stickers.unique')}
      action={
        <Button kind="primary" icon="plus" busy={isCreating} disabled={!canManage || !name.trim()} onClick={create}>
          {isCreating ? t('stickers.creating') : t('stickers.create')}
        </Button>
      }
    >
      <Field label={t('stickers.name')} disabled={!canManage || isCreating}>
        <TextInput value={name} onChange={setName} placeholder="team_moments" />
      </Field>
      <Field label={common('communitySettings.description')} disabled={!canManage || isCreating}>
        <TextInput
          value={description}
          onChange={setDescription}
          maxLength={240}
          placeholder={t('stickers.descriptionExample')}
        />
      </Field>
    </ExpressionForm>
  );
}
