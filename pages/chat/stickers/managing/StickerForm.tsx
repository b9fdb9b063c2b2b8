import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { ExpressionForm } from '../../expressions/ExpressionPanel.tsx';
import { ImageField } from '../../expressions/ImageField.tsx';
import type { StickerPack } from '../stickerPack.ts';

interface StickerFormProps {
  canManage: boolean;
  packs: readonly StickerPack[];
  /** Empty for none. */
  packId: string;
  onChoosePack: (packId: string) => void;
  /** Answers whether the sticker was stored. */
  onAdd: (name: string, title: string, file: File) => Promise<boolean>;
}

export function StickerForm({ canManage, packs, packId, onChoosePack, onAdd }: StickerFormProps) {
  const { t } = useTranslation('community');
  const [name, setName] = useState('');
  const [title, setTitle] = useState('');
  const [file, setFile] = useState<File>();
  const [isUploading, setUploading] = useState(false);
  const isLocked = !canManage || isUploading;

  async function upload(file: File) {
    setUploading(true);
    if (await onAdd(name, title, file)) {
      setName('');
      setTitle('');
      setFile(undefined);
    }
    setUploading(false);
  }

  return (
    <ExpressionForm
      title={t('stickers.upload')}
      hint={t('stickers.uploadHint')}
      action={
        <Button
          kind="primary"
          icon="image"
          busy={isUploading}
          disabled={!canManage || !packId || !name.trim() || !title.trim() || !file}
          onClick={() => file && void upload(file)}
        >
          {isUploading ? t('expression.uploading') : t('stickers.upload')}
        </Button>
      }
    >
      <Field label={t('stickers.pack')} disabled={isLocked || !packs.length}>
        <Select
          value={packId}
          onChange={onChoosePack}
          options={[
            { value: '', label: t('stickers.selectPack') },
            ...packs.map(({ id, name }) => ({ value: id, label: name })),
          ]}
        />
      </Field>
      <Field label={t('stickers.slug')} disabled={isLocked}>
        <TextInput value={name} onChange={setName} placeholder="ship_it" />
      </Field>
      <Field label={t('stickers.displayTitle')} disabled={isLocked}>
        <TextInput value={title} onChange={setTitle} placeholder={t('stickers.titleExample')} />
      </Field>
      <ImageField file={file} onChoose={setFile} disabled={isLocked} />
    </ExpressionForm>
  );
}
