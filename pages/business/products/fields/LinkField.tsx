import { isProductLink } from '../productCore.ts';
import { productText } from '../productText.ts';
import { EditorTextField } from './EditorTextField.tsx';

interface LinkFieldProps {
  label: string;
  value: string | null;
  onChange(value: string | null): void;
}

export function LinkField({ value, onChange, ...rest }: LinkFieldProps) {
  const { t } = productText.useTexts();
  // Nobody is told off for the first letters of an address.
  const isWrong = value !== null && !'https://'.startsWith(value) && !isProductLink(value);
  return (
    <EditorTextField
      {...rest}
      placeholder="https://"
      value={value}
      onChange={next => onChange(next.trim() || null)}
      error={isWrong ? t('fault.link') : undefined}
    />
  );
}
