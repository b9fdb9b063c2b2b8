import { type ReactNode, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import './Folded.css';

const lettersInLine = 90;
const mostLines = 32;

/** Shows the beginning of a long text, and all of it when somebody wants that. */
export function Folded({ text, children }: { text: string; children: ReactNode }) {
  const { t } = useTranslation('common');
  const [isOpen, setOpen] = useState(false);
  if (countLines(text) <= mostLines) return children;
  return (
    <>
      <div className="chat-folded" data-is-open={isOpen || undefined}>
        {children}
      </div>
      <Button
        kind="quiet"
        size="s"
        aria-expanded={isOpen}
        onClick={event => {
          event.stopPropagation();
          setOpen(!isOpen);
        }}
      >
        {t(isOpen ? 'richText.showLess' : 'richText.showWhole')}
      </Button>
    </>
  );
}

/** About as many as people see. */
const countLines = (text: string): number =>
  text.split('\n').reduce((count, line) => count + Math.max(1, Math.ceil(line.length / lettersInLine)), 0);
