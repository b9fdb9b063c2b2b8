import { useState } from 'react';
import { isProductLink } from '../productCore.ts';
import { productText } from '../productText.ts';
import { EditorTextField } from './EditorTextField.tsx';

interface LinkFieldProps {
  label: string;
  value: string | null;
  onChange(value: string | null): void;
}

/** Most people leave out how an address begins. */
function complete(typed: string): string | null {
  const written = typed.trim();
  const isBare = /^[\w-]+(\.[\w-]+)+(?:[/?#:]|$)/.test(written) && isProductLink(`https://${written}`);
  return isBare ? `https://${written}` : written || null;
}

export function LinkField({ value, onChange, ...rest }: LinkFieldProps) {
  const { t } = productText.useTexts();
  const [typed, setTyped] = useState('');
  // Nobody is told off for the first letters of an address.
  const isWrong = value !== null && !'https://'.startsWith(value) && !isProductLink(value);
  return (
    <EditorTextField
      {...rest}
      placeholder="https://"
      value={complete(typed) === value ? typed : value}
      onChange={next => {
        setTyped(next);
        onChange(complete(next));
      }}
      error={isWrong ? t('fault.link') : undefined}
    />
  );
}
