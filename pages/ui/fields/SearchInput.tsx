import type { KeyboardEvent } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { TextInput, type TextInputProps } from './TextInput.tsx';
import './SearchInput.css';

interface SearchInputProps extends Omit<TextInputProps, 'start'> {
  /** Where "Clear" would say too little. */
  clearLabel?: string | undefined;
}

/** Searches inside a panel: sunk, and without an edge until it is used. Escape empties it first. */
export function SearchInput({ value, onChange, end, clearLabel, className = '', ...rest }: SearchInputProps) {
  const texts = useUiTexts();
  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    // These keys choose among the characters of an input method.
    if (event.nativeEvent.isComposing) return;
    // It would send the form around it, without what was searched for.
    if (event.key === 'Enter') event.preventDefault();
    if (event.key === 'Escape' && value) {
      event.preventDefault();
      onChange('');
    } else {
      rest.onKeyDown?.(event);
    }
  };
  return (
    <TextInput
      type="search"
      aria-label={rest.placeholder}
      {...rest}
      className={`ui-search ${className}`}
      value={value}
      onChange={onChange}
      onKeyDown={onKeyDown}
      start={<Icon name="search" size="sm" />}
      end={
        value ? (
          <IconButton
            icon="close"
            label={clearLabel ?? texts.clear}
            size="s"
            onClick={({ currentTarget }) => {
              // The button goes. What people write next is still a search, and no command by single letters.
              currentTarget.parentElement?.querySelector('input')?.focus();
              onChange('');
            }}
          />
        ) : (
          end
        )
      }
    />
  );
}
