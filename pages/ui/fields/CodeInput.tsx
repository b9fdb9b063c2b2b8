import { OTPField as Base } from '@base-ui/react/otp-field';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import './TextInput.css';
import './CodeInput.css';

interface CodeInputProps {
  length: number;
  value: string;
  onChange: (value: string) => void;
  /** Called as soon as the last digit is there, also after pasting. */
  onComplete?: ((value: string) => void) | undefined;
  disabled?: boolean | undefined;
  className?: string | undefined;
}

/** A code of digits that came by mail or from another device. */
export function CodeInput({ length, onChange, onComplete, className = '', ...rest }: CodeInputProps) {
  const texts = useUiTexts();
  return (
    <Base.Root
      {...rest}
      className={`ui-code ${className}`}
      length={length}
      onValueChange={onChange}
      onValueComplete={onComplete}
    >
      {Array.from({ length }, (_, at) => (
        <span key={texts.digit(at + 1, length)} className="ui-input">
          <Base.Input aria-label={at === 0 ? undefined : texts.digit(at + 1, length)} />
        </span>
      ))}
    </Base.Root>
  );
}
