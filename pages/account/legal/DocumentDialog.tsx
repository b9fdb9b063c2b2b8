import type { MouseEvent, ReactNode } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { useDialogFocusTrap } from '#ui/layers/useDialogFocusTrap.ts';
import './DocumentDialog.css';

interface DocumentDialogProps {
  eyebrow: string;
  title: string;
  /** Of the title and its note, where that isn't the reader's. */
  titleLanguage?: string;
  note?: string;
  /** Names the part that scrolls. */
  contentLabel: string;
  closeLabel: string;
  onClose: () => void;
  className?: string;
  children: ReactNode;
}

/** Only one is open at a time. */
const titleId = 'legal-document-title';

/** A long text to read, over whatever is there. The focus begins in the text, so that keys scroll it. */
export function DocumentDialog({
  eyebrow,
  title,
  titleLanguage,
  note,
  contentLabel,
  closeLabel,
  onClose,
  className = '',
  children,
}: DocumentDialogProps) {
  const closeOutside = (event: MouseEvent) => event.target === event.currentTarget && onClose();
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keyboard closes it with Escape
    <div className="legal-modal-backdrop public-document-backdrop account-document-backdrop" onMouseDown={closeOutside}>
      <section
        ref={useDialogFocusTrap(onClose)}
        className={`account-document ${className}`}
        role="dialog"
        aria-modal="true"
        aria-labelledby={titleId}
        tabIndex={-1}
      >
        <header>
          <p>{eyebrow}</p>
          <h2 id={titleId} lang={titleLanguage}>
            {title}
          </h2>
          {note && <small lang={titleLanguage}>{note}</small>}
          <IconButton icon="close" label={closeLabel} onClick={onClose} />
        </header>
        <section
          className="legal-document-content account-document-content"
          aria-label={contentLabel}
          // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it
          tabIndex={0}
          data-dialog-initial-focus
        >
          {children}
        </section>
      </section>
    </div>
  );
}
