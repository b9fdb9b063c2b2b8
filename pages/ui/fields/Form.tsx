import type { ComponentProps } from 'react';

type TextControl = HTMLInputElement | HTMLTextAreaElement;

interface FormProps extends ComponentProps<'form'> {
  /** What others see or hear at once isn't begun by whoever only ends a title with Enter. */
  onlyByButton?: boolean | undefined;
}

/** Lets each `Field` say in our own words what it misses, in place of the browser's bubble, and goes there. */
export const Form = ({ onSubmit, onKeyDown, onlyByButton, ...rest }: FormProps) => (
  <form
    {...rest}
    noValidate
    onKeyDown={event => {
      onKeyDown?.(event);
      if (onlyByButton && event.key === 'Enter' && event.target instanceof HTMLInputElement) event.preventDefault();
    }}
    onSubmit={event => {
      const fault = findFault(event.currentTarget);
      if (!fault) return onSubmit?.(event);
      event.preventDefault();
      fault.focus();
    }}
  />
);

/** Tells each control that isn't filled in as it should be, and so its field. Answers the first. */
function findFault(form: HTMLFormElement): HTMLElement | null {
  const blanks = [...form.querySelectorAll<TextControl>(':is(input, textarea):required')].filter(isBlank);
  for (const control of blanks) control.setCustomValidity('blank');
  form.checkValidity();
  const fault = form.querySelector<HTMLElement>(':is(input, textarea, select):invalid');
  for (const control of blanks) control.setCustomValidity('');
  return fault;
}

/** Browsers take a field for filled in that holds nothing but blanks. In a password they count. */
const isBlank = ({ type, value }: TextControl) => type !== 'password' && !value.trim();
