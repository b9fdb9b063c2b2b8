import { type ReactNode, useEffect, useRef } from 'react';
import './SuggestionList.css';

interface Suggestion {
  readonly key: string;
  readonly start: ReactNode;
  readonly title: string;
  readonly detail: string;
  readonly end?: ReactNode;
  readonly muted?: boolean;
}

interface SuggestionListProps {
  /** The text field names the active option by it: see `suggestionId`. */
  id?: string | undefined;
  label: string;
  suggestions: readonly Suggestion[];
  activeIndex: number;
  onSelect: (index: number) => void;
  onHover?: ((index: number) => void) | undefined;
  /** A note on all of them. */
  children?: ReactNode;
}

export const suggestionId = (listId: string, index: number): string => `${listId}-${index}`;

/** What the text may go on with. The writer keeps the focus and chooses with keys or the mouse. */
export function SuggestionList({
  id = '',
  label,
  suggestions,
  activeIndex,
  onSelect,
  onHover,
  children,
}: SuggestionListProps) {
  const active = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another option is the active one then
  useEffect(() => {
    active.current?.scrollIntoView({ block: 'nearest' });
  }, [activeIndex]);
  return (
    <div className="chat-suggestions">
      <div id={id} role="listbox" aria-label={label}>
        {suggestions.map(({ key, start, title, detail, end, muted }, index) => (
          // biome-ignore lint/a11y/useKeyWithClickEvents: keys go to the text field
          // biome-ignore lint/a11y/useFocusableInteractive: the text field keeps the focus
          <div
            key={key}
            id={suggestionId(id, index)}
            ref={index === activeIndex ? active : undefined}
            role="option"
            aria-selected={index === activeIndex}
            className={muted ? 'is-muted' : undefined}
            onMouseMove={() => index !== activeIndex && onHover?.(index)}
            onMouseDown={event => event.preventDefault()}
            onClick={() => onSelect(index)}
          >
            {start}
            <strong>{title}</strong>
            <small>{detail}</small>
            {end}
          </div>
        ))}
      </div>
      {children}
    </div>
  );
}
