import type { MouseEvent } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { useDialogFocusTrap } from '#ui/layers/useDialogFocusTrap.ts';
import { LegalDocumentBody } from './LegalDocumentBody.tsx';
import { LEGAL_DOCUMENTS, type LegalDocumentId } from './legalDocuments.ts';
import './LegalDocumentModal.css';

interface LegalDocumentModalProps {
  documentId: LegalDocumentId;
  onClose: () => void;
}

/** Shows one document as long as it is there. Its frame is Turkish like the documents. */
export function LegalDocumentModal({ documentId, onClose }: LegalDocumentModalProps) {
  const { title, updatedLabel } = LEGAL_DOCUMENTS[documentId];
  const closeOutside = (event: MouseEvent) => event.target === event.currentTarget && onClose();
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keyboard closes it with Escape
    <div className="legal-modal-backdrop public-document-backdrop account-document-backdrop" onMouseDown={closeOutside}>
      <section
        ref={useDialogFocusTrap(onClose)}
        className="legal-document-modal account-document"
        role="dialog"
        aria-modal="true"
        aria-labelledby="legal-document-title"
        tabIndex={-1}
        lang="tr"
      >
        <header>
          <p>Corvela — Hukuki inceleme taslağı</p>
          <h2 id="legal-document-title">{title}</h2>
          <small>{updatedLabel}</small>
          <IconButton icon="close" label="Hukuki metni kapat" onClick={onClose} />
        </header>
        <section
          className="legal-document-content account-document-content"
          aria-label="Hukuki metin içeriği"
          // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it
          tabIndex={0}
          data-dialog-initial-focus
        >
          <LegalDocumentBody documentId={documentId} />
        </section>
      </section>
    </div>
  );
}
