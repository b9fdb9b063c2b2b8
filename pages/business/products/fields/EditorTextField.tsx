import type { ReactNode } from 'react';
import { writeNumber, writeUsed } from '#i18n/languages/writeNumber.ts';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { productText } from '../productText.ts';

interface WrittenFieldProps {
  label: string;
  value: string | null;
  onChange(value: string): void;
  /** Counted as people count. More can be typed, but not saved. */
  longest?: number;
  lines?: boolean;
  required?: boolean;
  error?: string | undefined;
  end?: ReactNode;
  placeholder?: string;
  autoFocus?: boolean;
}

export function EditorTextField({
  label,
  value,
  onChange,
  longest,
  lines,
  required,
  error,
  end,
  ...input
}: WrittenFieldProps) {
  const { t, locale } = productText.useTexts();
  const length = Array.from(value ?? '').length;
  const isTooLong = longest !== undefined && length > longest;
  /** A name rarely comes near its end, and most of these fields are names. */
  const isCounted = longest !== undefined && (lines || length > longest / 2);
  const given = { ...input, value: value ?? '', onChange, autoComplete: 'off' };
  return (
    <Field
      label={label}
      required={required}
      hint={isCounted && writeUsed(length, longest, locale)}
      error={
        isTooLong
          ? t('fault.length', { length: writeNumber(length, locale), longest: writeNumber(longest, locale) })
          : error
      }
    >
      {lines ? <TextArea {...given} rows={3} /> : <TextInput {...given} end={end} />}
    </Field>
  );
}
