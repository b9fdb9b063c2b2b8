import { useState } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { TextInput, type TextInputProps } from './TextInput.tsx';
import './PasswordInput.css';

interface PasswordInputProps extends Omit<TextInputProps, 'type' | 'end' | 'isExact'> {
  /** For secrets that aren't called a password. */
  showLabel?: string;
  hideLabel?: string;
}

/** A password that can be shown while it is typed. */
export function PasswordInput({ className = '', showLabel, hideLabel, ...rest }: PasswordInputProps) {
  const texts = useUiTexts();
  const [isShown, setShown] = useState(false);
  return (
    <TextInput
      autoComplete="current-password"
      spellCheck={false}
      {...rest}
      isExact
      className={`ui-password ${className}`}
      type={isShown ? 'text' : 'password'}
      end={
        <IconButton
          icon={isShown ? 'eyeOff' : 'eye'}
          label={isShown ? (hideLabel ?? texts.hidePassword) : (showLabel ?? texts.showPassword)}
          size="s"
          disabled={rest.disabled}
          onClick={() => setShown(!isShown)}
        />
      }
    />
  );
}
