import { NamedField } from '../fields/EditorSelectField.tsx';
import { productText } from '../productText.ts';
import type { DetailChoices } from './detailChoices.ts';

interface SourceFieldProps {
  choices: DetailChoices;
  label?: string;
  value: string | null;
  onChange(value: string | null): void;
}

/** Where a statement comes from. Nothing while no source is named. */
export function SourceField({ choices: { sources }, label, ...rest }: SourceFieldProps) {
  const { t } = productText.useTexts();
  return (
    sources.length > 0 && (
      <NamedField {...rest} label={label ?? t('source.one')} none={t('choice.none')} options={sources} />
    )
  );
}
