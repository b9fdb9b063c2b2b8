import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import type { CategoryDialogProps } from '../arranging/categoryDialog.ts';
import type { CategorySetup } from '../categorySuggestionService.ts';

interface ChooseSuggestionsDialogProps extends Pick<CategoryDialogProps, 'draft' | 'change' | 'onClose'> {
  suggestion: NonNullable<CategorySetup['result']>['suggestion'];
}

/** So many are chosen at first. */
const firstChosen = 3;

/** Which of the suggested categories a business takes. Their names can be changed afterwards. */
export function ChooseSuggestionsDialog({ suggestion, draft, change, onClose }: ChooseSuggestionsDialogProps) {
  const { t } = useTranslation('categories');
  // Each keeps its id, so that one that was stored already isn't stored twice.
  const [offered] = useState(() => suggestion.categories.map(one => ({ ...one, id: crypto.randomUUID() as string })));
  const [chosen, setChosen] = useState(() => offered.slice(0, firstChosen).map(({ id }) => id));

  function take() {
    const free = draft.slots.filter(one => one.currentCategoryId === null);
    const missing = offered.filter(
      ({ id, slug }) => chosen.includes(id) && !draft.categories.some(one => one.slug === slug),
    );
    return change(
      ...missing.map(
        ({ id: newCategoryId, label, slug }, index) =>
          ({ kind: 'create_category', slotNumber: free[index]!.slotNumber, newCategoryId, label, slug }) as const,
      ),
    );
  }
  return (
    <FormDialog
      title={t('suggest.title')}
      description={suggestion.summary}
      verb={t('suggest.take')}
      topic="categoryRefusal"
      isComplete={chosen.length > 0}
      onSubmit={take}
      onClose={onClose}
    >
      <ul>
        {offered.map(({ id, label, reason }) => (
          <li key={id}>
            <Checkbox
              label={label}
              hint={reason}
              checked={chosen.includes(id)}
              onChange={next => setChosen(next ? [...chosen, id] : chosen.filter(one => one !== id))}
            />
          </li>
        ))}
      </ul>
    </FormDialog>
  );
}
