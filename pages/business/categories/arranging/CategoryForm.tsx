import { type ComponentProps, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { CategoryDialogProps } from './categoryDialog.ts';

type CategoryFormProps = ComponentProps<typeof FormDialog> & Pick<CategoryDialogProps, 'category' | 'draft'>;

/** Asks what becomes of a category. When a colleague archives that meanwhile, what was typed can still be copied. */
export function CategoryForm({ category, draft, isComplete = true, onSubmit, ...dialog }: CategoryFormProps) {
  const { t } = useTranslation('categories');
  const isGone = category !== undefined && !draft.categories.some(one => one.categoryId === category.categoryId);
  /** The refusal says the same. */
  const [isTold, setTold] = useState(false);
  async function submit() {
    const answer = await onSubmit();
    setTold(answer?.ok === false && answer.error.code === 'VERSION_CONFLICT');
    return answer;
  }
  return (
    <FormDialog
      {...dialog}
      retryVerb={t('retry.save')}
      topic="categoryRefusal"
      isComplete={isComplete && !isGone}
      foot={isGone && !isTold && <Notice tone="warning">{t('categoryRefusal.VERSION_CONFLICT')}</Notice>}
      onSubmit={submit}
    />
  );
}
