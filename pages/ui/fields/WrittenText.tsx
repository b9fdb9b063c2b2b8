import { type ComponentProps, useImperativeHandle, useLayoutEffect, useRef } from 'react';

/** A text area for React that undoes words. With React's own `value` the browser would undo one letter at a time. */
export function WrittenText({ value = '', ref, ...rest }: ComponentProps<'textarea'>) {
  const field = useRef<HTMLTextAreaElement>(null);
  useLayoutEffect(() => {
    const text = String(value);
    if (field.current!.value !== text) field.current!.value = text;
  }, [value]);
  useImperativeHandle(ref, () => field.current!, []);
  return <textarea ref={field} {...rest} />;
}
