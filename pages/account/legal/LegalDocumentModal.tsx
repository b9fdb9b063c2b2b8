import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { DocumentDialog } from './DocumentDialog.tsx';
import { LegalDocumentBody } from './LegalDocumentBody.tsx';
import type { LegalDocumentId } from './legalDocumentOrder.ts';
import { LEGAL_DOCUMENTS } from './legalDocuments.ts';

interface LegalDocumentModalProps {
  documentId: LegalDocumentId;
  onClose: () => void;
}

/** Shows one document as long as it is there. */
export function LegalDocumentModal({ documentId, onClose }: LegalDocumentModalProps) {
  const { t } = useTranslation('auth');
  const { title, updatedLabel } = LEGAL_DOCUMENTS[documentId];
  return (
    <DocumentDialog
      className="legal-document-modal"
      eyebrow={t('legal.reader.eyebrow')}
      title={title}
      titleLanguage="tr"
      note={updatedLabel}
      contentLabel={t('legal.reader.contentAria')}
      closeLabel={t('legal.reader.closeAria')}
      onClose={onClose}
    >
      <LegalDocumentBody documentId={documentId} />
    </DocumentDialog>
  );
}
