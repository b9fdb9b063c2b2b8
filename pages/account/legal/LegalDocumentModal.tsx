import { DocumentDialog } from './DocumentDialog.tsx';
import { LegalDocumentBody } from './LegalDocumentBody.tsx';
import { LEGAL_DOCUMENTS, type LegalDocumentId } from './legalDocuments.ts';

interface LegalDocumentModalProps {
  documentId: LegalDocumentId;
  onClose: () => void;
}

/** Shows one document as long as it is there. */
export function LegalDocumentModal({ documentId, onClose }: LegalDocumentModalProps) {
  const { title, updatedLabel } = LEGAL_DOCUMENTS[documentId];
  return (
    <DocumentDialog
      className="legal-document-modal"
      eyebrow="Corvela — Hukuki inceleme taslağı"
      title={title}
      note={updatedLabel}
      contentLabel="Hukuki metin içeriği"
      closeLabel="Hukuki metni kapat"
      onClose={onClose}
    >
      <LegalDocumentBody documentId={documentId} />
    </DocumentDialog>
  );
}
