import { useState } from 'react';
import { isUnclear } from '#core/backend/keepRequestId.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { CategoryDialogProps } from '../arranging/categoryDialog.ts';
import type { CategoryAiSetup } from '../categoryAiSetupService.ts';
import { isSlug, longestLabel, longestSlug } from '../categoryRecords.ts';
import type { SuggestionChoice } from './useDeclaration.ts';
import './ChooseSuggestionsDialog.css';

interface ChooseSuggestionsDialogProps extends Pick<CategoryDialogProps, 'draft' | 'change' | 'onClose'> {
  result: NonNullable<CategoryAiSetup['result']>;
  choice: SuggestionChoice | undefined;
  onChoose(choice: SuggestionChoice): void;
}

const refused = failure('SUGGESTIONS_REFUSED', 'Suggested categories were refused.');

/** So many are chosen at first. */
const firstChosen = 3;

/** Which of the suggested categories a business takes, and what it calls them. */
export function ChooseSuggestionsDialog({
  result,
  choice,
  onChoose,
  draft,
  change,
  onClose,
}: ChooseSuggestionsDialogProps) {
  const { t } = useTranslation('categories');
  const { summary, categories, uncertainties } = result.suggestion;
  const known = draft.categories;
  const free = draft.slots.filter(one => one.currentCategoryId === null);
  const of = JSON.stringify(categories);
  // Each keeps its id, so that one that was stored already isn't stored twice.
  const [first] = useState(() => {
    const open = categories.filter(({ slug }) => !known.some(one => one.slug === slug)).slice(0, free.length);
    const chosen = open.slice(0, firstChosen);
    return categories.map(one => ({ ...one, id: crypto.randomUUID() as string, isChosen: chosen.includes(one) }));
  });
  const rows = choice?.of === of ? choice.rows : first;
  const write = (id: string, changes: Partial<(typeof rows)[number]>) =>
    onChoose({ of, rows: rows.map(one => (one.id === id ? { ...one, ...changes } : one)) });

  const chosen = rows.filter(({ isChosen }) => isChosen);
  const missing = chosen.filter(({ id }) => !known.some(one => one.categoryId === id));
  const isFull = missing.length > free.length;
  const isTaken = ({ id, slug }: (typeof rows)[number]) =>
    [...known.map(one => ({ id: one.categoryId, slug: one.slug })), ...chosen].some(
      one => one.slug === slug && one.id !== id,
    );
  const findFault = (one: (typeof rows)[number]) => {
    if (!isSlug(one.slug)) return t('slugHelp');
    return isTaken(one) ? t('slugTaken') : undefined;
  };
  const isComplete = chosen.length > 0 && !isFull && chosen.every(one => one.label.trim() && !findFault(one));

  async function take(): Promise<ServiceResult> {
    const answer = await change(
      ...missing.flatMap(({ id: newCategoryId, label, slug }, index) => {
        const slotNumber = free[index]?.slotNumber;
        return slotNumber
          ? [{ kind: 'create_category', slotNumber, newCategoryId, label: label.trim(), slug } as const]
          : [];
      }),
    );
    return answer.ok || isUnclear(answer) ? answer : refused;
  }
  return (
    <FormDialog
      className="business-category-suggestions"
      title={t('suggest.result')}
      description={summary}
      verb={t('suggest.take')}
      retryVerb={t('retry.save')}
      topic="categoryRefusal"
      isComplete={isComplete}
      foot={
        isFull ? (
          <Notice tone="warning">{t('suggest.full', { count: free.length })}</Notice>
        ) : (
          !isComplete && <Notice>{t('suggest.invalid')}</Notice>
        )
      }
      onSubmit={take}
      onClose={onClose}
    >
      {result.providerMode === 'synthetic' && <Notice>{t('suggest.example')}</Notice>}
      <p>
        {t('suggest.resultHelp')} {t('suggest.slots')}
      </p>
      <ul>
        {rows.map(one => (
          <li key={one.id}>
            <Checkbox
              label={one.label}
              hint={one.reason}
              checked={one.isChosen}
              onChange={isChosen => write(one.id, { isChosen })}
            />
            {one.isChosen && (
              <div>
                <Field label={t('name')} required>
                  <TextInput maxLength={longestLabel} value={one.label} onChange={label => write(one.id, { label })} />
                </Field>
                <Field label={t('slug')} error={findFault(one)} required>
                  <TextInput
                    maxLength={longestSlug}
                    spellCheck={false}
                    value={one.slug}
                    onChange={slug => write(one.id, { slug })}
                  />
                </Field>
              </div>
            )}
          </li>
        ))}
      </ul>
      <p>{t('suggest.selected', { count: chosen.length })}</p>
      {uncertainties.length > 0 && (
        <section>
          <h4>{t('suggest.unclear')}</h4>
          <ul>
            {uncertainties.map(one => (
              <li key={one}>{one}</li>
            ))}
          </ul>
        </section>
      )}
    </FormDialog>
  );
}
