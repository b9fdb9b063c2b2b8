import type { ReactNode } from 'react';
import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import './highlightMatch.css';

/** Marks where the words of a search stand in a text. */
export function highlightMatch(text: string, query: string): ReactNode {
  const words = query.trim();
  if (!words) return text;
  const literally = words.replaceAll(/[\\^$.*+?()[\]{}|]/g, '\\$&');
  const pieces = text.split(new RegExp(`(${literally})`, 'giu'));
  // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text have no other name than their place
  if (pieces.length > 1) return pieces.map((piece, place) => (place % 2 ? <Match key={place}>{piece}</Match> : piece));

  const plain = toPlainLetters(text);
  const start = plain.indexOf(toPlainLetters(words));
  // Of another length, its letters no longer stand where those of the text do.
  if (start < 0 || plain.length !== text.length) return text;
  const end = start + toPlainLetters(words).length;
  return (
    <>
      {text.slice(0, start)}
      <Match>{text.slice(start, end)}</Match>
      {text.slice(end)}
    </>
  );
}

const Match = ({ children }: { children: string }) => <mark className="ui-match">{children}</mark>;
