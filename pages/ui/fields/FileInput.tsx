import type { RefObject } from 'react';

interface FileInputProps {
  ref: RefObject<HTMLInputElement | null>;
  label?: string;
  accept?: string;
  multiple?: boolean;
  onChoose(files: readonly [File, ...File[]]): void;
}

/** Lets people choose files from their computer. Unseen: a button beside it opens it with `ref.current?.click()`. */
export const FileInput = ({ label, onChoose, ...input }: FileInputProps) => (
  <input
    {...input}
    type="file"
    hidden
    aria-label={label}
    onChange={({ currentTarget }) => {
      const [first, ...others] = currentTarget.files ?? [];
      // Otherwise the same file couldn't be chosen again.
      currentTarget.value = '';
      if (first) onChoose([first, ...others]);
    }}
  />
);
