import { useState } from 'react';
import { normalizePublicSlug } from '#core/identifiers/publicIdentifier.ts';
import { countCharacters } from '#core/values/countCharacters.ts';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { type CategoryChange, isSlug, longestLabel, longestSlug } from '../categoryRecords.ts';
import { CategoryForm } from './CategoryForm.tsx';
import type { CategoryDialogProps } from './categoryDialog.ts';

/** Where somebody names a category, a new one or one that is there. */
export function CategoryDialog({ category, draft, change, onClose }: CategoryDialogProps) {
  const { t, locale } = useTranslation('categories');
  const [newCategoryId] = useState(() => crypto.randomUUID());
  /** What the person has typed. The rest stays as it is, also if somebody else changes it meanwhile. */
  const [ownLabel, setLabel] = useState<string>();
  const [ownSlug, setOwnSlug] = useState<string>();
  const label = ownLabel ?? category?.label ?? '';
  const slug = ownSlug ?? category?.slug ?? normalizePublicSlug(label).slice(0, longestSlug);
  const ownId = category?.categoryId ?? newCategoryId;
  const isTaken = draft.categories.some(one => one.slug === slug && one.categoryId !== ownId);

  function toChange(): CategoryChange {
    const named = { label: label.trim(), slug };
    // A new one may be there already, and only the reply was lost.
    const isThere = draft.categories.some(({ categoryId }) => categoryId === ownId);
    if (isThere) return { kind: 'update_category', categoryId: ownId, ...named };
    const { slotNumber = 1 } = draft.slots.find(one => one.currentCategoryId === null) ?? {};
    return { kind: 'create_category', slotNumber, newCategoryId, ...named };
  }
  return (
    <CategoryForm
      category={category}
      draft={draft}
      size="s"
      title={t(category ? 'edit' : 'new')}
      verb={t('save')}
      isComplete={label.trim() !== '' && isSlug(slug) && !isTaken}
      onSubmit={() => change(toChange())}
      onClose={onClose}
    >
      <Field label={t('name')} hint={writeUsed(countCharacters(label), longestLabel, locale)} required>
        <TextInput maxLength={longestLabel} value={label} onChange={setLabel} />
      </Field>
      <Field
        label={t('slug')}
        hint={t('slugHelp')}
        error={isTaken ? t('slugTaken') : slug && !isSlug(slug) && t('slugHelp')}
        required
      >
        <TextInput maxLength={longestSlug} spellCheck={false} value={slug} onChange={setOwnSlug} />
      </Field>
    </CategoryForm>
  );
}
