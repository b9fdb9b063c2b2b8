import { type ComponentProps, useImperativeHandle, useLayoutEffect, useRef } from 'react';

/** A text area for React that undoes words. With React's own `value` the browser would undo one letter at a time. */
export function WrittenText({ value = '', ref, ...rest }: ComponentProps<'textarea'>) {
  const field = useRef<HTMLTextAreaElement>(null);
  useLayoutEffect(() => {
    const text = String(value);
    if (field.current!.value !== text && !insert(field.current!, text)) field.current!.value = text;
  }, [value]);
  useImperativeHandle(ref, () => field.current!, []);
  return <textarea ref={field} {...rest} />;
}

/**
 * What is put into somebody's text while they write can be undone too. No other way in keeps what they did before. Only
 * what differs is written, as undoing selects what it brings back, and the next key would write over that.
 */
function insert(field: HTMLTextAreaElement, text: string): boolean {
  if (!text || document.activeElement !== field || !document.queryCommandSupported?.('insertText')) return false;
  const { value } = field;
  let start = 0;
  while (start < value.length && value[start] === text[start]) start += 1;
  while (!isBetweenLetters(value, start) || !isBetweenLetters(text, start)) start -= 1;
  let end = 0;
  while (end < Math.min(value.length, text.length) - start && value.at(-end - 1) === text.at(-end - 1)) end += 1;
  while (!isBetweenLetters(value, value.length - end) || !isBetweenLetters(text, text.length - end)) end -= 1;
  const caret = field.selectionEnd;
  const afterCaret = value.length - caret;
  field.setSelectionRange(start, value.length - end);
  const isWritten = document.execCommand('insertText', false, text.slice(start, text.length - end));
  // Whoever writes behind what has changed, or before it, goes on there.
  if (afterCaret < end) field.setSelectionRange(text.length - afterCaret, text.length - afterCaret);
  else if (caret < start) field.setSelectionRange(caret, caret);
  return isWritten;
}

/** Two emojis may begin alike, and no browser writes into the middle of one. */
const isBetweenLetters = (text: string, at: number) =>
  (new Intl.Segmenter().segment(text).containing(at)?.index ?? at) === at;
