/*
 * Collects a name and a picture for a new emoji and hands both to onAdd. The fields are locked
 * while the answer is awaited, and they are emptied only if the emoji was stored.
 */
import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { ExpressionForm } from '../../expressions/ExpressionPanel.tsx';
import { ImageField } from '../../expressions/ImageField.tsx';

interface EmojiFormProps {
  canManage: boolean;
  /** Answers whether the emoji was stored. */
  onAdd: (name: string, file: File) => Promise<boolean>;
}

export function EmojiForm({ canManage, onAdd }: EmojiFormProps) {
  const { t } = useTranslation('community');
  const [name, setName] = useState('');
  const [file, setFile] = useState<File>();
  const [isUploading, setUploading] = useState(false);
  // Locks the name and the picture during an upload, so that what is shown stays what was sent.
  const isLocked = !canManage || isUploading;

  // The name goes out as it was typed, since trim only decides whether the button can be used.
  // onAdd has to answer false for a failure instead of rejecting, because the lock is released
  // after its answer. After false the name and file stay, ready for another try.
  async function upload(file: File) {
    setUploading(true);
    if (await onAdd(name, file)) {
      setName('');
      setFile(undefined);
    }
    setUploading(false);
  }

  return (
    <ExpressionForm
      title={t('emoji.add')}
      hint={t('emoji.nameHint')}
      action={
        <Button
          kind="primary"
          icon="plus"
          busy={isUploading}
          disabled={!canManage || !name.trim() || !file}
          onClick={() => file && void upload(file)}
        >
          {isUploading ? t('expression.uploading') : t('emoji.upload')}
        </Button>
      }
    >
      <Field label={t('emoji.name')} disabled={isLocked}>
        <TextInput value={name} onChange={setName} placeholder="team_wave" />
      </Field>
      <ImageField file={file} onChoose={setFile} disabled={isLocked} />
    </ExpressionForm>
  );
}
