import type { ComponentProps } from 'react';

/** Lets each `Field` say in our own words what it misses, in place of the browser's bubble, and goes there. */
export const Form = ({ onSubmit, ...rest }: ComponentProps<'form'>) => (
  <form
    {...rest}
    noValidate
    onSubmit={event => {
      // Tells each control that isn't filled in as it should be, and so its field.
      if (event.currentTarget.checkValidity()) return onSubmit?.(event);
      event.preventDefault();
      event.currentTarget.querySelector<HTMLElement>(':is(input, textarea, select):invalid')?.focus();
    }}
  />
);
