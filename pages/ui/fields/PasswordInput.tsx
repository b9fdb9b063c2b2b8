import { useState } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { TextInput, type TextInputProps } from './TextInput.tsx';
import './PasswordInput.css';

/** A password that can be shown while it is typed. */
export function PasswordInput({ className = '', ...rest }: Omit<TextInputProps, 'type' | 'end'>) {
  const texts = useUiTexts();
  const [isShown, setShown] = useState(false);
  return (
    <TextInput
      autoComplete="current-password"
      spellCheck={false}
      {...rest}
      className={`ui-password ${className}`}
      type={isShown ? 'text' : 'password'}
      end={
        <IconButton
          icon={isShown ? 'eyeOff' : 'eye'}
          label={isShown ? texts.hidePassword : texts.showPassword}
          size="s"
          disabled={rest.disabled}
          onClick={() => setShown(!isShown)}
        />
      }
    />
  );
}
