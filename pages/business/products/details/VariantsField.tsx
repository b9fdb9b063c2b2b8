/*
 * Lets somebody tick several variants by id, and hands the new selection on as an object with one
 * key, which a caller can merge into the statement it edits.
 */
import { EditorChoiceGroup } from '../fields/EditorChoiceGroup.tsx';
import { productText } from '../productText.ts';
import type { DetailChoices } from './detailChoices.ts';

interface VariantsFieldProps {
  choices: DetailChoices;
  /**
   * Falls back to the general wording for choosing variants.
   */
  label?: string;
  value: readonly string[];
  onChange(change: { variantIds: readonly string[] }): void;
}

/** The variants of which a statement holds. Nothing while there are none. */
export function VariantsField({ choices, label, value, onChange }: VariantsFieldProps) {
  const { t } = productText.useTexts();
  return (
    <EditorChoiceGroup
      label={label ?? t('choice.variant')}
      options={choices.variants}
      value={value}
      onChange={variantIds => onChange({ variantIds })}
    />
  );
}
