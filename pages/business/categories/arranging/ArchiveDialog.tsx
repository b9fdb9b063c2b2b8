import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import type { CategoryDialogProps } from './categoryDialog.ts';

/** Asks before a category goes. */
export function ArchiveDialog({ category, change, onClose }: CategoryDialogProps) {
  const { t } = useTranslation('categories');
  const { categoryId = '', label } = category ?? {};
  return (
    <FormDialog
      size="s"
      title={t('archive.title')}
      description={label}
      verb={t('archive.confirm')}
      kind="danger"
      retryVerb={t('retry.save')}
      topic="categoryRefusal"
      onSubmit={() => change({ kind: 'archive_category', categoryId })}
      onClose={onClose}
    >
      <p>{t('archive.body')}</p>
    </FormDialog>
  );
}
