import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import type { ProductCollection } from '../libraryRecords.ts';
import type { useLibraryChanges } from '../useLibraryChanges.ts';

interface CollectionToolsProps {
  collection: ProductCollection;
  change: ReturnType<typeof useLibraryChanges>['change'];
  onDeleted(): void;
}

/** What somebody can do with a collection as a whole. */
export function CollectionTools({ collection, change, onDeleted }: CollectionToolsProps) {
  const { t } = useTranslation('keeping');
  const { id: collectionId, name } = collection;
  const [open, setOpen] = useState<'rename' | 'delete'>();
  const [nextName, setNextName] = useState(name);
  const close = () => setOpen(undefined);

  async function remove() {
    const answer = await change({ do: 'delete', collectionId });
    close();
    if (answer?.ok) onDeleted();
  }
  return (
    <>
      <IconButton
        icon="edit"
        label={t('collections.rename')}
        onClick={() => {
          setNextName(name);
          setOpen('rename');
        }}
      />
      <IconButton icon="trash" label={t('collections.delete')} onClick={() => setOpen('delete')} />
      {open === 'rename' && (
        <FormDialog
          size="s"
          title={t('collections.rename')}
          verb={t('collections.renameVerb')}
          topic="library"
          isComplete={nextName.trim() !== ''}
          onSubmit={() => change({ do: 'rename', collectionId, name: nextName })}
          onClose={close}
        >
          <Field label={t('collections.name')}>
            <TextInput maxLength={80} value={nextName} onChange={setNextName} />
          </Field>
        </FormDialog>
      )}
      <ConfirmDialog
        open={open === 'delete'}
        title={t('collections.deleteQuestion', { name })}
        body={t('collections.deleteBody')}
        verb={t('collections.deleteVerb')}
        tone="danger"
        onConfirm={() => void remove()}
        onClose={close}
      />
    </>
  );
}
