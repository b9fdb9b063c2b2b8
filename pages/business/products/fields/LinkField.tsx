import { useTypedAddress } from '#ui/fields/useTypedAddress.ts';
import { isProductLink } from '../productCore.ts';
import { productText } from '../productText.ts';
import { EditorTextField } from './EditorTextField.tsx';

interface LinkFieldProps {
  label: string;
  value: string | null;
  onChange(value: string | null): void;
}

export function LinkField({ label, value, onChange }: LinkFieldProps) {
  const { t } = productText.useTexts();
  const typed = useTypedAddress(value ?? '', next => onChange(next || null));
  // Nobody is told off for the first letters of an address.
  const isWrong = value !== null && !'https://'.startsWith(value) && !isProductLink(value);
  return (
    <EditorTextField {...typed} label={label} placeholder="https://" error={isWrong ? t('fault.link') : undefined} />
  );
}
