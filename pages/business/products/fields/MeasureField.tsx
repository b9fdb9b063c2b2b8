import { writePlainNumber } from '#i18n/languages/writePlainNumber.ts';
import { parseNumber } from '#i18n/translation/parseNumber.ts';
import { productText } from '../productText.ts';
import { NumberField } from './NumberField.tsx';

interface MeasureFieldProps {
  label: string;
  value: number | null;
  onChange(value: number | null): void;
  /** Below nothing as well, and never left out. */
  any?: boolean;
}

/** Whatever can be counted or measured. */
export function MeasureField({ any = false, ...rest }: MeasureFieldProps) {
  const { locale } = productText.useTexts();
  function read(text: string): number | null {
    const written = text.trim();
    if (!written && !any) return null;
    const number = parseNumber(written, locale);
    return Math.abs(number) <= Number.MAX_SAFE_INTEGER && (any || number > 0) ? number : Number.NaN;
  }
  return <NumberField {...rest} required={any} read={read} write={value => writePlainNumber(value, locale)} />;
}
