import type { ComponentProps } from 'react';

/** Lets each `Field` say in our own words what it misses, in place of the browser's bubble, and goes there. */
export const Form = ({ onSubmit, ...rest }: ComponentProps<'form'>) => (
  <form
    {...rest}
    noValidate
    onSubmit={event => {
      for (const control of event.currentTarget.elements) refuseBlanks(control);
      // Tells each control that isn't filled in as it should be, and so its field.
      if (event.currentTarget.checkValidity()) return onSubmit?.(event);
      event.preventDefault();
      event.currentTarget.querySelector<HTMLElement>(':is(input, textarea, select):invalid')?.focus();
    }}
  />
);

/** Browsers take a field for filled in that holds nothing but blanks. In a password they count. */
function refuseBlanks(control: Element): void {
  if (!(control instanceof HTMLInputElement || control instanceof HTMLTextAreaElement)) return;
  const isBlank = control.required && control.type !== 'password' && !control.value.trim();
  control.setCustomValidity(isBlank ? 'blank' : '');
}
