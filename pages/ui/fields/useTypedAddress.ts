import { useState } from 'react';

/** Most people leave out how an address on the web begins. */
function completeAddress(typed: string): string {
  const written = typed.trim();
  const isBare = /^[\p{L}\d_-]+(\.[\p{L}\d_-]+)+(?:[/?#:]|$)/u.test(written) && URL.canParse(`https://${written}`);
  return isBare ? `https://${written}` : written;
}

/** For a text field that asks for an address: it shows what was typed, and `onChange` gets the whole address. */
export function useTypedAddress(value: string, onChange: (address: string) => void) {
  const [typed, setTyped] = useState('');
  return {
    value: completeAddress(typed) === value ? typed : value,
    onChange(next: string) {
      setTyped(next);
      onChange(completeAddress(next));
    },
  };
}
